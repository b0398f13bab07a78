#pragma once

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "game/core/bundles/AssetManager.h"

#include <optional>

/// A catalog that is read when it is first needed, and again after newer content has come. Empty when there is none.
/// It lives as long as the program.
template <class T> class Catalog {
public:
    explicit Catalog(AssetManager::Text (*load)()) : load(load) {
        AssetManager::onAssetBundlesLoaded.Subscribe(this, &Catalog::Forget);
    }
    Catalog(const Catalog&) = delete;

    T& Get() {
        if (!records) records = Read();
        return *records;
    }
    void Forget() { records.reset(); }

private:
    T Read() const {
        try {
            if (const auto text = load()) return engine::FromJson<T>(*text);
        } catch (...) {
            engine::Log::CurrentException("A catalog");
        }
        return {};
    }

    AssetManager::Text (*load)();
    std::optional<T> records;
};
