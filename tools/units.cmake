# Compiles the files of a folder as one unit, together with small neighbouring folders of the same feature. Each
# unit parses headers and instantiates templates only once, but private names must be unique within a feature. CMake's
# own unity builds use full paths in their files, so checkouts couldn't share ccache's results.
option(UNITS "Compile whole folders as one unit. Use OFF to check that every file also compiles alone" ON)
set(most_files 16) # in a unit that several folders share

# The code in these folders has to be fast, so it is fully optimized, except for screens. For the rest, that would take
# too long to compile.
set(hot_folders "^(engine|bench|server|services/(realtime|backend)|game/(battle|opponents))(/|$)")

# units(RESULT FILE...): sets RESULT to the sources that a target must compile for these files.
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

    # Keep the tests of different services apart, because their protocols have messages with the same names.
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
