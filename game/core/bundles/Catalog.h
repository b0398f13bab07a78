#pragma once

#include "engine/core/Json.h"
#include "game/core/bundles/CatalogCheck.h"
#include "game/core/bundles/CatalogSource.h"

/// A catalog of the content, read when it is first needed and again after newer content has come:
///
///     Catalog<ArenaCatalog> arenaCatalog("data/arena", &AssetManager::LoadArenaData);
///     arenaCatalog.Get().arena
///
/// Define it at namespace scope, which enrols it with tools/check-content. The record may have three methods:
///
///   - `void Check(CatalogCheck&) const`: what no game can run without. A published catalog that fails it, or can't be
///     read, gives way to the copy that came with the program.
///   - `void Check(CatalogCheck&, const T& shipped) const`: the same for what a published one must have because the
///     shipped one has it, such as rows that the program names or players own.
///   - `void Audit(CatalogCheck&) const`: what else the shipped one must satisfy. Only the build asks, in a running
///     game, so it may look at other catalogs, pictures and texts.
///
/// Rows are never freed, so a pointer into them stays valid; after newer content it points at the older edition.
template <class T> class Catalog final : public CatalogSource {
public:
    /// The file is "bundle/asset". Without a loader the asset is taken from that bundle.
    explicit Catalog(std::string file, AssetManager::Text (*load)() = nullptr) : CatalogSource(std::move(file), load) {}
    /// A family of files that end in a number, such as "battlepass/BattlePass_".
    Catalog(std::string files, AssetManager::Text (*load)(int number)) : CatalogSource(std::move(files), load) {}

    /// An empty record when the content has no such catalog.
    const T& Get(int number = unnumbered) { return *static_cast<const T*>(Current(number).rows.get()); }
    bool Exists(int number = unnumbered) { return Current(number).text.has_value(); }

private:
    Rows Empty() const override { return std::make_shared<T>(); }
    Rows Read(const std::string& text, CatalogCheck& check) const override {
        auto rows = std::make_shared<T>();
        engine::FromJson(text, *rows);
        if constexpr (requires { rows->Check(check); }) rows->Check(check);
        return rows;
    }
    void Compare(const Rows& published, const std::string& shipped, CatalogCheck& check) const override {
        if constexpr (requires(const T& record) { record.Check(check, record); }) {
            T own;
            engine::FromJson(shipped, own);
            static_cast<const T*>(published.get())->Check(check, own);
        }
    }
    void Audit(const Rows& rows, CatalogCheck& check) const override {
        if constexpr (requires(const T& record) { record.Audit(check); })
            static_cast<const T*>(rows.get())->Audit(check);
    }
};
