# The files of a folder, and of its small neighbours in the same feature, compile as one unit: their headers are read,
# and their templates made, once. So private names differ within a feature. CMake's own unity builds name files by their
# full paths, so two checkouts couldn't share ccache.
option(UNITS "Compile whole folders as one unit. OFF shows that every file also compiles alone" ON)
set(most_files 16) # of a unit that several folders share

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
    set(level "")
    if(folder MATCHES "^tests" AND NOT folder STREQUAL tests/support)
      set(level -Og)
    elseif(folder MATCHES "/screens" OR NOT folder MATCHES "${hot_folders}")
      set(level -O1)
    endif()
    if(NOT UNITS)
      list(TRANSFORM "files_in_${folder}" PREPEND ${CMAKE_SOURCE_DIR}/ OUTPUT_VARIABLE sources)
      set_source_files_properties(${sources} PROPERTIES COMPILE_OPTIONS "${level}")
      list(APPEND all ${sources})
      continue()
    endif()

    # Tests of different services speak different protocols.
    string(REGEX MATCH "^(services|(tests/services|[^/]+)(/[^/]+)?)" feature "${folder}")
    set(group "${feature}${level}")
    list(LENGTH "files_in_${folder}" count)
    math(EXPR size "0${size_${group}} + ${count}")
    if(size EQUAL count OR size GREATER most_files)
      set(size ${count})
      set("unit_${group}" ${CMAKE_BINARY_DIR}/units/${folder}.cpp)
      set_source_files_properties(${unit_${group}} PROPERTIES COMPILE_OPTIONS "${level}")
      list(APPEND all ${unit_${group}})
    endif()
    set("size_${group}" ${size})
    list(TRANSFORM "files_in_${folder}" REPLACE "(.+)" "#include \"\\1\"\n" OUTPUT_VARIABLE lines)
    string(APPEND "text_${unit_${group}}" ${lines})
  endforeach()
  if(UNITS)
    foreach(unit IN LISTS all)
      file(CONFIGURE OUTPUT ${unit} CONTENT "${text_${unit}}")
    endforeach()
  endif()
  set(${result} ${all} PARENT_SCOPE)
endfunction()
