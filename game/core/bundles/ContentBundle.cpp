/*
 * Writes and reads bundle files. `Pack` compresses each asset separately and records its place in
 * the index; `Open` checks those places against the file's size and keeps the bytes compressed.
 * `Read` then unpacks one asset at a time, so damage inside an asset only shows there.
 */
#include "game/core/bundles/ContentBundle.h"

#include <fmt/core.h>
#include <nlohmann/json.hpp>
#include <openssl/sha.h>
#include <set>
#include <stdexcept>
#include <zlib.h>

// A bundle file consists of `mark`, which identifies the format, the length of the index (eight hexadecimal digits),
// the index (JSON) and the compressed assets.

using nlohmann::json;

namespace {

constexpr std::string_view mark = "KVBUNDLE1";
// Nine characters of `mark` and eight digits make 17 bytes.
constexpr std::size_t headerSize = mark.size() + 8;
// 256 MiB. `Open` enforces this before `Read` allocates a buffer of the size that the index
// states.
constexpr std::size_t largestAsset = 256u << 20;

std::string NameWithoutEnding(const std::string& fileName) { return fileName.substr(0, fileName.rfind('.')); }

std::string Compress(const std::string& content) {
    // The worst-case size. `compress2` replaces it with the actual one, to which the buffer is
    // then cut.
    uLongf size = compressBound(content.size());
    std::string packed(size, '\0');
    const int result = compress2(reinterpret_cast<Bytef*>(packed.data()), &size,
                                 reinterpret_cast<const Bytef*>(content.data()), content.size(), Z_BEST_COMPRESSION);
    if (result != Z_OK) throw std::runtime_error("An asset can't be compressed");
    packed.resize(size);
    return packed;
}

} // namespace

std::string ContentBundle::Pack(const std::string& name, const std::map<std::string, std::string>& files) {
    json index = {{"name", name}, {"assets", json::array()}};
    std::string packed;
    std::set<std::string> assets;
    for (const auto& [fileName, content] : files) {
        // Assets are looked up without extension, so "arena.json" and "arena.png" would collide.
        if (!assets.insert(NameWithoutEnding(fileName)).second)
            throw std::invalid_argument(fmt::format("{} in {} has the same name as another asset", fileName, name));
        const std::string compressed = Compress(content);
        // Offsets count from the end of the index, whose length isn't known yet. If the first
        // asset packs to 40 bytes, the second has offset 40. `Open` reads the four values in this
        // order.
        index["assets"].push_back({fileName, packed.size(), compressed.size(), content.size()});
        packed += compressed;
    }
    const std::string text = index.dump();
    return fmt::format("{}{:08x}{}{}", mark, text.size(), text, packed);
}

std::shared_ptr<const ContentBundle> ContentBundle::Open(std::string bytes) {
    const auto refuse = [](const char* why) {
        throw std::runtime_error(fmt::format("Invalid content bundle: {}", why));
    };
    // The size check also keeps the subtraction below from wrapping around.
    if (!bytes.starts_with(mark) || bytes.size() < headerSize) refuse("its header is wrong");
    const std::size_t indexSize = std::stoul(bytes.substr(mark.size(), 8), nullptr, 16);
    if (indexSize > bytes.size() - headerSize) refuse("it is cut off");
    const std::size_t start = headerSize + indexSize;

    auto bundle = std::make_shared<ContentBundle>();
    const json index = json::parse(bytes.begin() + headerSize, bytes.begin() + static_cast<std::ptrdiff_t>(start));
    bundle->name = index.at("name");
    for (const json& each : index.at("assets")) {
        Place place{each.at(0), each.at(1), each.at(2), each.at(3)};
        const std::size_t room = bytes.size() - start;
        // Subtracts instead of adding, as a huge offset plus size could overflow. With 100 bytes
        // of room, offset 60 and size 50 are refused, since only 40 remain.
        if (place.offset > room || place.packedSize > room - place.offset) refuse("it is cut off");
        if (place.size > largestAsset) refuse("an asset is too large");
        // From here on the offset counts from the start of the file: with an index of 32 bytes,
        // `start` is 49 and offset 40 becomes 89.
        place.offset += start;
        bundle->assets.emplace(NameWithoutEnding(place.fileName), std::move(place));
    }
    // Moved only now, because the index and the checks above still needed the bytes.
    bundle->bytes = std::move(bytes);
    return bundle;
}

std::optional<std::string> ContentBundle::Read(const std::string& asset) const {
    const auto found = assets.find(asset);
    if (found == assets.end()) return std::nullopt;
    const Place& place = found->second;
    std::string content(place.size, '\0');
    uLongf size = place.size;
    const int result = uncompress(reinterpret_cast<Bytef*>(content.data()), &size,
                                  reinterpret_cast<const Bytef*>(bytes.data() + place.offset), place.packedSize);
    // An asset longer than stated makes `uncompress` fail; a shorter one is caught by comparing
    // the sizes.
    if (result != Z_OK || size != place.size)
        throw std::runtime_error(fmt::format("{} in the bundle {} is damaged", place.fileName, name));
    return content;
}

std::string ContentBundle::FileName(const std::string& asset) const {
    const auto found = assets.find(asset);
    return found != assets.end() ? found->second.fileName : std::string();
}

std::vector<std::string> ContentBundle::AssetNames() const {
    std::vector<std::string> names;
    for (const auto& each : assets) names.push_back(each.first);
    return names;
}

std::string ContentBundle::Hash(std::string_view bytes) {
    unsigned char digest[SHA256_DIGEST_LENGTH];
    SHA256(reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(), digest);
    std::string text;
    // Uses the first 16 of the 32 digest bytes, at two digits each.
    for (int i = 0; i < 16; ++i) text += fmt::format("{:02x}", digest[i]);
    return text;
}
