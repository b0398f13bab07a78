#pragma once

#include "engine/core/Log.h"

#include <cstdint>
#include <functional>
#include <string>
#include <unordered_map>

/// Makes the text of a number once and hands out the same text from then on, for what is shown in every frame.
/// Numbers with equal hashes share one text: the seconds of a countdown have sixty.
template <class Key, class Hash> class CacheStrings {
public:
    CacheStrings(std::function<Hash(Key)> hashFunction, std::function<std::string(Hash)> hashToString)
        : hashFunction(std::move(hashFunction)), hashToString(std::move(hashToString)) {}

    /// The same, with the texts from `initMin` to `initMax` ready. A step of 0 prepares none.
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
