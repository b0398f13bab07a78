# Writes the commit and branch of the sources into SOURCE_FILE. Each build of the game runs this, but the file only
# changes when they do.
# Without git or a repository, both are "-1", and the build continues.
function(ask_git answer)
  execute_process(COMMAND git ${ARGN} WORKING_DIRECTORY ${PROJECT_FOLDER}
    RESULT_VARIABLE exit_code OUTPUT_VARIABLE output ERROR_QUIET OUTPUT_STRIP_TRAILING_WHITESPACE)
  if(NOT exit_code EQUAL 0)
    set(output -1)
  endif()
  set(${answer} "${output}" PARENT_SCOPE)
endfunction()

ask_git(commit rev-parse --short --verify HEAD)
ask_git(branch rev-parse --abbrev-ref HEAD)

# Keep the time while the commit stays the same, or each build would link the game again.
string(TIMESTAMP time "%Y-%m-%d %H:%M UTC" UTC)
if(EXISTS ${SOURCE_FILE})
  file(READ ${SOURCE_FILE} before)
  if(before MATCHES "\\(${commit}\\).*buildTime = \"([^\"]*)\"")
    set(time ${CMAKE_MATCH_1})
  endif()
endif()
file(CONFIGURE OUTPUT ${SOURCE_FILE} @ONLY CONTENT [[
#include "game/core/BuildInfo.h"

const char* const BuildInfo::commitHash = R"(@commit@)";
const char* const BuildInfo::branch = R"(@branch@)";
const char* const BuildInfo::buildTime = "@time@";
]])
