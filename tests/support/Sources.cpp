/*
 * Searches source files for a pattern through the "test-files" link beside the running test
 * program, so the result doesn't depend on the current directory.
 */
#include "tests/support/Sources.h"

#include <filesystem>
#include <fstream>
#include <sstream>

std::map<std::string, std::string> FindInSource(const std::string& folder, const std::regex& pattern) {
    const auto tests =
        std::filesystem::canonical("/proc/self/exe").parent_path() / "test-files"; // a link to the source
    std::map<std::string, std::string> found;                                      // each match with its file's name
    for (const auto& entry : std::filesystem::recursive_directory_iterator(tests / ".." / folder)) {
        if (!entry.is_regular_file()) continue;
        std::ostringstream content;
        content << std::ifstream(entry.path()).rdbuf();
        const std::string text = std::regex_replace(content.str(), std::regex(R"(//[^\n]*)"), "");
        // A text that occurs in several files keeps the file visited first, because `emplace`
        // doesn't replace an entry.
        for (std::sregex_iterator at(text.begin(), text.end(), pattern), end; at != end; ++at)
            found.emplace((*at)[1], entry.path().filename());
    }
    return found;
}
