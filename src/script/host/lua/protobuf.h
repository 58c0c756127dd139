#pragma once

struct lua_State;

namespace pelm::lua {

/// The module "pb", with which scripts read and write protobuf messages as tables:
///
///     pb.load(descriptors)                  -- the bytes of a FileDescriptorSet, as protoc writes it
///     pb.encode("game.Hero", {level = 7})   -- returns bytes
///     pb.decode("game.Hero", bytes)         -- returns a table
///
/// Enumerations are numbers, and a map is a table by its keys.
int OpenProtobuf(lua_State* lua);

}  // namespace pelm::lua
