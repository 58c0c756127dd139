# The messages of the game connection: src/net/messages/login.proto becomes "net/messages/login.pb.h".
file(GLOB message_files CONFIGURE_DEPENDS src/net/messages/*.proto)
set(folder ${CMAKE_BINARY_DIR}/messages)
file(MAKE_DIRECTORY ${folder})
foreach(file ${message_files})
  file(RELATIVE_PATH path ${CMAKE_SOURCE_DIR}/src ${file})
  string(REPLACE ".proto" ".pb" path ${folder}/${path})
  add_custom_command(OUTPUT ${path}.cc ${path}.h DEPENDS ${message_files}
                     COMMAND protobuf::protoc -I ${CMAKE_SOURCE_DIR}/src --cpp_out ${folder} ${file})
  list(APPEND message_sources ${path}.cc)
endforeach()
# A library of its own, so that nothing else waits for the engine to be linked before it is compiled.
add_library(messages STATIC ${message_sources})
set_target_properties(messages PROPERTIES POSITION_INDEPENDENT_CODE ON)
target_compile_options(messages PRIVATE -w)
target_include_directories(messages SYSTEM PUBLIC ${folder})
target_link_libraries(messages PUBLIC protobuf::libprotobuf)
