#pragma once

#include "engine/core/Log.h"

#include <cstdint>
#include <functional>
#include <string>
#include <unordered_map>

/// Creates the text for a number once and returns the same text from then on, for numbers that are shown in every
/// frame. Numbers with equal hashes share a text: the seconds of a countdown need only sixty texts.
template <class Key, class Hash> class CacheStrings {
public:
    CacheStrings(std::function<Hash(Key)> hashFunction, std::function<std::string(Hash)> hashToString)
        : hashFunction(std::move(hashFunction)), hashToString(std::move(hashToString)) {}

    /// Creates the texts from `initMin` to `initMax` in advance. A step of 0 creates none.
    CacheStrings(std::function<Hash(Key)> hashFunction, std::function<std::string(Hash)> hashToString, Key initMin,
                 Key initMax, Key initStep)
        : CacheStrings(std::move(hashFunction), std::move(hashToString)) {
        if (!(initStep > 0)) return;
        for (Key key = initMin; key <= initMax; key += initStep) {
            const Hash hash = this->hashFunction(key);
            if (!table.try_emplace(hash, this->hashToString(hash)).second)
                engine::Log::Warning("Redundant key: {}, where hash: {}", key, hash);
        }
    }

    const std::string& operator[](Key key) {
        const Hash hash = hashFunction(key);
        const auto found = table.find(hash);
        return found != table.end() ? found->second : table.emplace(hash, hashToString(hash)).first->second;
    }

private:
    std::function<Hash(Key)> hashFunction;
    std::function<std::string(Hash)> hashToString;
    std::unordered_map<Hash, std::string> table;
};

using CacheIntString = CacheStrings<std::int32_t, std::int32_t>;
