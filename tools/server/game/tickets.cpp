/*
 * Signs tickets with HMAC-SHA256 under a random secret, drawn when a Tickets is made, and checks
 * them by computing the signature again with the salt that the ticket carries. Another Tickets
 * draws another secret, so tickets don't outlast a restart.
 */
#include "tools/server/game/tickets.h"

#include <openssl/hmac.h>
#include <openssl/rand.h>

#include <ctime>

#include "engine/data/base64.h"

namespace server {

static constexpr uint64_t kLife = 24 * 3600;  // seconds

static uint64_t Now() { return static_cast<uint64_t>(std::time(nullptr)); }

Tickets::Tickets() { RAND_bytes(secret_.data(), secret_.size()); }

/// Begins with the salt: it makes the difference between two tickets of the same second.
std::string Tickets::Signature(Packet::Token ticket, const std::string& salt) const {
  // The ticket is a copy; with the bare salt in its signature field, the HMAC covers the salt and
  // the other fields.
  ticket.set_signature(salt);
  const std::string bytes = ticket.SerializeAsString();
  std::array<unsigned char, 32> signature;
  HMAC(EVP_sha256(), secret_.data(), secret_.size(), reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(),
       signature.data(), nullptr);
  return salt + engine::ToBase64({reinterpret_cast<const char*>(signature.data()), signature.size()});
}

void Tickets::Sign(Packet::Token& ticket) const {
  std::array<unsigned char, 12> salt;
  RAND_bytes(salt.data(), salt.size());
  // Has to be set before signing, since the signature covers it.
  ticket.set_expirytime(Now() + kLife);
  ticket.set_signature(Signature(ticket, engine::ToBase64({reinterpret_cast<const char*>(salt.data()), salt.size()})));
}

bool Tickets::IsGood(const Packet::Token& ticket) const {
  // The 12 bytes in Sign make 12 / 3 * 4 = 16 letters; change both together.
  constexpr size_t kSalt = 16;  // letters
  return ticket.expirytime() > Now() && ticket.signature() == Signature(ticket, ticket.signature().substr(0, kSalt));
}

}  // namespace server
