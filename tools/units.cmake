# The files of a folder compile as one unit: their headers are read, and their templates made, once. CMake's own unity
# builds name files by their full paths, so two checkouts couldn't share ccache.
option(UNITS "Compile each folder as one unit. OFF shows that every file also compiles alone" ON)

# A fight's steps and the drawing of a frame are worth the compiler's time. Menus, rules and tests aren't.
set(hot_folders "^(engine|bench|server|services/(realtime|backend)|game/(battle|opponents))(/|$)")

# units(RESULT FILE...): what a target compiles for these files.
function(units result)
  set(folders "")
  foreach(file IN LISTS ARGN)
    cmake_path(ABSOLUTE_PATH file)
    cmake_path(RELATIVE_PATH file BASE_DIRECTORY ${CMAKE_SOURCE_DIR})
    cmake_path(GET file PARENT_PATH folder)
    list(APPEND folders ${folder})
    list(APPEND "files_in_${folder}" ${file})
  endforeach()
  list(REMOVE_DUPLICATES folders)

  set(all "")
  foreach(folder IN LISTS folders)
    if(UNITS)
      list(TRANSFORM "files_in_${folder}" REPLACE "(.+)" "#include \"\\1\"\n" OUTPUT_VARIABLE lines)
      string(JOIN "" text ${lines})
      set(sources ${CMAKE_BINARY_DIR}/units/${folder}.cpp)
      file(CONFIGURE OUTPUT ${sources} CONTENT "${text}")
    else()
      list(TRANSFORM "files_in_${folder}" PREPEND ${CMAKE_SOURCE_DIR}/ OUTPUT_VARIABLE sources)
    endif()
    if(folder MATCHES "^tests" AND NOT folder STREQUAL tests/support)
      set_source_files_properties(${sources} PROPERTIES COMPILE_OPTIONS -Og)
    elseif(folder MATCHES "/screens" OR NOT folder MATCHES "${hot_folders}")
      set_source_files_properties(${sources} PROPERTIES COMPILE_OPTIONS -O1)
    endif()
    list(APPEND all ${sources})
  endforeach()
  set(${result} ${all} PARENT_SCOPE)
endfunction()
