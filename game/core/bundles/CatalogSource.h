#pragma once

#include "game/core/bundles/AssetManager.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

class CatalogCheck;

/// The base class of all catalogs, which doesn't depend on the type of their rows. See `Catalog`.
class CatalogSource {
public:
    CatalogSource(const CatalogSource&) = delete;

    /// Reads, checks and audits the shipped files of all catalogs. Returns the mistakes, each with its file's path.
    static std::vector<std::string> CheckAllShipped();

protected:
    static constexpr int unnumbered = -1;
    using Rows = std::shared_ptr<const void>;
    struct Edition {
        AssetManager::Text text; ///< As loaded, even if the shipped copy is used instead.
        Rows rows;
        int contentVersion = -1;
    };

    CatalogSource(std::string file, AssetManager::Text (*load)());
    CatalogSource(std::string files, AssetManager::Text (*load)(int number));
    ~CatalogSource();

    const Edition& Current(int number);

private:
    virtual Rows Empty() const = 0;
    /// Throws if the text can't be parsed.
    virtual Rows Read(const std::string& text, CatalogCheck& check) const = 0;
    virtual void Compare(const Rows& published, const std::string& shipped, CatalogCheck& check) const = 0;
    virtual void Audit(const Rows& rows, CatalogCheck& check) const = 0;

    Rows TryRead(const std::string& text, CatalogCheck& check) const;
    Rows ReadOrFallBack(const std::string& published, int number) const;
    std::string ShippedPath(int number) const;
    std::vector<std::string> ShippedPaths() const;

    std::string file;
    bool isFamily;
    std::function<AssetManager::Text(int number)> load;
    std::map<int, Edition> editions;
    std::vector<Rows> superseded;
};
