# The libraries that come from the system. Debian's names for them stand in tools/packages.txt.
find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(CURL REQUIRED)
find_package(OpenSSL REQUIRED)
find_package(ZLIB REQUIRED)
find_package(nlohmann_json REQUIRED)
find_package(simdjson REQUIRED)
find_package(glm REQUIRED)
find_package(PNG REQUIRED)
pkg_check_modules(TURBOJPEG REQUIRED IMPORTED_TARGET libturbojpeg)
pkg_check_modules(SDL2 REQUIRED IMPORTED_TARGET sdl2 SDL2_mixer)
pkg_check_modules(EPOXY REQUIRED IMPORTED_TARGET epoxy)
pkg_check_modules(PANGO REQUIRED IMPORTED_TARGET pangocairo)
pkg_check_modules(BULLET REQUIRED bullet)
find_path(RECAST_INCLUDE_DIR DetourNavMesh.h PATH_SUFFIXES recastnavigation REQUIRED)

add_library(engine_packages INTERFACE)
target_link_libraries(engine_packages INTERFACE Threads::Threads CURL::libcurl OpenSSL::Crypto ZLIB::ZLIB
                                                nlohmann_json::nlohmann_json simdjson::simdjson glm::glm PNG::PNG
                                                PkgConfig::TURBOJPEG PkgConfig::SDL2 PkgConfig::EPOXY PkgConfig::PANGO)
# So that reading a JSON value as another type is visible, and can't hide a throw.
target_compile_definitions(engine_packages INTERFACE JSON_USE_IMPLICIT_CONVERSIONS=0)
# Collisions and paths.
target_include_directories(engine_packages SYSTEM INTERFACE ${BULLET_INCLUDE_DIRS} ${RECAST_INCLUDE_DIR})
target_link_libraries(engine_packages INTERFACE BulletCollision LinearMath Recast Detour)

# Scripts. The modules are Debian's for Lua 5.1, which LuaJIT runs as well; their own pkg-config files would add a second
# Lua.
pkg_check_modules(LUAJIT REQUIRED IMPORTED_TARGET luajit)
find_library(LUA_LPEG lua5.1-lpeg REQUIRED)
find_library(LUA_SOCKET lua5.1-socket REQUIRED)
find_library(LUA_CJSON lua5.1-cjson REQUIRED)
find_package(Protobuf REQUIRED)
pkg_check_modules(HTTP_SERVER REQUIRED IMPORTED_TARGET cpp-httplib)  # for the program that plays the servers

add_library(client_packages INTERFACE)
target_link_libraries(client_packages INTERFACE ${LUA_LPEG} ${LUA_SOCKET} ${LUA_CJSON} PkgConfig::LUAJIT
                                                protobuf::libprotobuf)
