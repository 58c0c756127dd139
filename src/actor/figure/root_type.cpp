/*
 * Ties the places on a figure to the names that scripts use and to the objects that stand there,
 * by a table or, for the sockets, by a numbered pattern.
 */
#include "actor/figure/root_type.h"

#include "engine/data/format.h"

namespace pelm {

struct Place {
  RootType kind;
  const char *name, *node;
};
static constexpr Place kPlaces[] = {
    {RootType::ROOT, "ROOT", "Root"},
    {RootType::BODY, "BODY", "Body"},
    {RootType::SHADOW, "SHADOW", "Shadow"},
    {RootType::SALARM, "SALARM", "SAlarm"},
    {RootType::CHEST, "CHEST", "Bip01 Spine1"},
    {RootType::CAST, "CAST", "Socket_Cast"},
    {RootType::HEAD, "HEAD", "Socket_Head"},
    {RootType::NAME_01, "NAME_01", "Name_01"},
    {RootType::ROOT_BUFF, "ROOT_BUFF", "RootBuff"},
    {RootType::COLLIDER, "COLLIDER", "Collider"},
};

// The count starts at 1: SOCKET_001 gives 1, SOCKET_020 gives 20.
static int SocketNumber(RootType kind) { return static_cast<int>(kind) - static_cast<int>(RootType::SOCKET_001) + 1; }

std::string NodeNameOf(RootType kind) {
  const auto place = std::ranges::find(kPlaces, kind, &Place::kind);
  // Whatever isn't in the table counts as a socket: SOCKET_007 gives Socket_007. A new place of
  // another kind therefore needs a row in kPlaces.
  return place == std::end(kPlaces) ? engine::Format("Socket_{0:000}", SocketNumber(kind)) : place->node;
}

void Describe(engine::TypeOf<RootType>& type) {
  type.ForScripts();
  for (const Place& place : kPlaces) type.Constant(place.name, place.kind);
  // The 20 has to match the enum, which ends its sockets at SOCKET_001 + 19.
  for (int socket = 0; socket < 20; ++socket) {
    type.Constant(engine::Format("SOCKET_{0:000}", socket + 1),
                  static_cast<RootType>(static_cast<int>(RootType::SOCKET_001) + socket));
  }
}

}  // namespace pelm
