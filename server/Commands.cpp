/*
 * Turns an operator's words into one call of `Operator` on a freshly opened database. The
 * command's name and its number of words must both fit. Otherwise, the result is empty and no
 * database is opened.
 */
#include "server/Commands.h"

#include "server/CloudDatabase.h"
#include "services/backend/Operator.h"

#include <fstream>

namespace server {

static std::string ReadInputFile(const std::string& name) {
    constexpr std::streamsize moreThanAnyCommandTakes = 2 << 20;
    std::ifstream file(name, std::ios::binary);
    std::string text(moreThanAnyCommandTakes, '\0');
    // A shorter file ends the read early and sets the fail bit, which is no error here. So only
    // `bad` is checked, and `gcount` tells the real length.
    file.read(text.data(), moreThanAnyCommandTakes);
    if (!file.is_open() || file.bad()) throw std::runtime_error("Can't read " + name);
    text.resize(static_cast<std::size_t>(file.gcount()));
    return text;
}

std::optional<std::string> RunCommand(const std::vector<std::string>& words, const std::filesystem::path& dataFolder) {
    const auto open = [&] { return services::backend::Operator(OpenCloudDatabase(dataFolder, DamageCheck::Skip)); };
    const std::string& command = words.at(0);
    if (command == "publish" && words.size() == 2) return open().Publish(ReadInputFile(words[1]));
    // Finds `packed` next to the running program, whatever the current folder is.
    if (command == "contents" && words.size() == 1)
        return open().PublishContents(std::filesystem::canonical("/proc/self/exe").parent_path() / "packed");
    if (command == "promo" && words.size() == 2) return open().Promo(ReadInputFile(words[1]));
    if (command == "grant" && words.size() >= 3) return open().Grant(words[1], {words.begin() + 2, words.end()});
    if (command == "remove" && words.size() == 2) return open().Remove(words[1]);
    if (command == "password" && words.size() == 2) return open().NewPassword(words[1]);
    if (command == "alerts" && words.size() == 1) return open().Alerts();
    return std::nullopt;
}

} // namespace server
