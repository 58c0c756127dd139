# The messages of the game connection: src/net/messages/login.proto becomes "net/messages/login.pb.h".
file(GLOB message_files CONFIGURE_DEPENDS src/net/messages/*.proto)
set(messages ${CMAKE_BINARY_DIR}/messages)
file(MAKE_DIRECTORY ${messages})
foreach(file ${message_files})
  file(RELATIVE_PATH path ${CMAKE_SOURCE_DIR}/src ${file})
  string(REPLACE ".proto" ".pb" path ${messages}/${path})
  add_custom_command(OUTPUT ${path}.cc ${path}.h DEPENDS ${message_files}
                     COMMAND protobuf::protoc -I ${CMAKE_SOURCE_DIR}/src --cpp_out ${messages} ${file})
  list(APPEND message_sources ${path}.cc)
endforeach()
set_source_files_properties(${message_sources} PROPERTIES COMPILE_OPTIONS -w)
