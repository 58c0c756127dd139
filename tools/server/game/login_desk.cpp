/*
 * Answers the two requests of the login port: a login, which yields a signed token for the game
 * server, and the activation of a new account with a code. Accounts and codes live in the shared
 * file; between requests the desk remembers the latest name that was turned away for lack of
 * activation.
 */
#include "tools/server/game/login_desk.h"

#include "engine/data/text_encoding.h"
#include "net/messages/ids.pb.h"
#include "net/packet/proto_serializer.h"

namespace server {

using Packet::LoginActivateRep;
using Packet::LoginRep;
using pelm::ProtoSerializer;

void LoginDesk::OnPacket(Link& link, const pelm::PacketData& packet) {
  const auto answer = [&](const google::protobuf::Message& message) {
    const auto id = static_cast<uint16_t>(packet._head._id + 1);
    // The desk keeps no counts, so the request's own number serves for both in the head.
    link.Send({{id, packet._head._seq, packet._head._seq}, message.SerializeAsString()}, manners_.delay);
  };
  if (const int* code = manners_.Refusal(packet._head._id)) {
    LoginRep refusal;
    refusal.set_errcode(static_cast<LoginRep::ErrorCode>(*code));
    return answer(refusal);
  }
  if (packet._head._id == Packet::LOGIN_REQ) {
    // A login that can't be read gets no answer, unlike an activation, which gets PARAM_ERROR.
    if (const auto request = ProtoSerializer::Deserialize<Packet::LoginReq>(packet._body)) answer(Login(*request));
  } else if (packet._head._id == Packet::LOGIN_ACTIVATE_REQ) {
    const auto request = ProtoSerializer::Deserialize<Packet::LoginActivateReq>(packet._body);
    LoginActivateRep result;
    result.set_errcode(request ? Activate(*request) : LoginActivateRep::PARAM_ERROR);
    answer(result);
  }
}

/// Players who come from the platform's account service have nothing but its word. The one on this machine says their
/// names; they can't meet those who have a password.
static std::string NameOf(const Packet::LoginReq& request) {
  // Account "undefined" with password "abc" becomes "platform/abc".
  return engine::ReplaceBadBytes(request.account() == "undefined" ? "platform/" + request.password()
                                                                  : request.account());
}

LoginRep LoginDesk::Login(const Packet::LoginReq& request) {
  LoginRep answer;
  const auto refuse = [&](LoginRep::ErrorCode code) { return answer.set_errcode(code), answer; };
  if (request.account().empty() || request.password().empty()) return refuse(LoginRep::PARAM_ERROR);

  const std::string name = NameOf(request);
  std::optional<Account> account = accounts_.Find(name);
  if (!account) {
    if (request.mode() != Packet::LoginReq::MODE_LOGIN_REGISTER) return refuse(LoginRep::FIRSTCREATE_ERROR);
    account = accounts_.Add(name, request.password(), !manners_.needs_code);
  }
  // This holds for accounts just added, too: another server may have taken the name a moment
  // before with another password.
  if (!Accounts::IsPassword(*account, request.password())) return refuse(LoginRep::PASSWORD_ERROR);
  if (!account->is_active) {
    // Activate falls back on this name when the client sends "undefined" as its account.
    latest_newcomer_ = name;
    return refuse(LoginRep::ACTIVATE_ERROR);
  }

  Packet::Token& ticket = *answer.mutable_token();
  ticket.set_accid(account->id);
  ticket.set_accname(name);
  ticket.set_zone(request.zone());
  ticket.set_platform(request.platform());
  // Signed once the fields above are in place; the hall checks the token and knows a returning
  // client by this signature.
  tickets_.Sign(ticket);
  answer.set_userid(std::to_string(account->id));
  answer.set_username(name);
  return answer;
}

LoginActivateRep::ErrorCode LoginDesk::Activate(const Packet::LoginActivateReq& request) {
  const bool is_known = request.account() != "undefined";
  const std::string name = is_known ? engine::ReplaceBadBytes(request.account()) : latest_newcomer_;
  auto result = LoginActivateRep::SUCCESS;
  accounts_.Change([&](Book& book) {
    const auto account = book.accounts.find(name);
    const auto code = book.codes.find(request.code());
    // The account is looked up first, so a wrong name doesn't use up the code. exchange marks the
    // code as used and returns what it was: false the first time, true after that, which is
    // REUSE_ERROR. The used code and the active account are stored in one write.
    if (account == book.accounts.end())
      result = LoginActivateRep::PARAM_ERROR;
    else if (code == book.codes.end())
      result = LoginActivateRep::NOCODE_ERROR;
    else if (std::exchange(code->second, true))
      result = LoginActivateRep::REUSE_ERROR;
    else
      account->second.is_active = true;
  });
  return result;
}

}  // namespace server
