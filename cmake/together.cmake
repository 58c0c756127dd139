# Compiles the sources of one folder together, a few at a time, since most of the work is to read the same headers. So static
# names of one folder must differ. The list is changed to one of files that include the sources, by names which are the same in
# every checkout, or the compiler cache would serve only one.
function(compile_together list root)
  set(batches "")
  foreach(source ${${list}})
    file(RELATIVE_PATH path ${root} ${source})
    get_filename_component(folder ${path} DIRECTORY)
    string(MAKE_C_IDENTIFIER "sources_${folder}" folder)
    math(EXPR number "0${count_${folder}} / 6")
    math(EXPR count_${folder} "0${count_${folder}} + 1")
    string(APPEND text_${folder}_${number} "#include \"${path}\"\n")
    list(APPEND batches ${folder}_${number})
  endforeach()
  list(REMOVE_DUPLICATES batches)
  set(joined "")
  foreach(batch ${batches})
    set(file ${CMAKE_CURRENT_BINARY_DIR}/together/${batch}.cpp)
    file(CONFIGURE OUTPUT ${file} CONTENT "${text_${batch}}")  # once, or all would be new whenever one source is added
    list(APPEND joined ${file})
  endforeach()
  set(${list} ${joined} PARENT_SCOPE)
endfunction()
