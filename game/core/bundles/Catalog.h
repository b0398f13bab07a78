#pragma once

#include "engine/core/Json.h"
#include "game/core/bundles/CatalogCheck.h"
#include "game/core/bundles/CatalogSource.h"

/// A content catalog. It is read when it is first needed, and again after newer content has arrived:
///
///     Catalog<ArenaCatalog> arenaCatalog("data/arena", &AssetManager::LoadArenaData);
///     arenaCatalog.Get().arena
///
/// Define it at namespace scope, so that tools/check-content finds it. `T` may have three methods:
///
/// - `void Check(CatalogCheck&) const` checks what the game can't run without. If a published catalog fails this check
///   or can't be read, the copy that came with the program is used.
/// - `void Check(CatalogCheck&, const T& shipped) const` checks that a published catalog still has what the game relies
///   on from the shipped one, such as rows that the code names or players own.
/// - `void Audit(CatalogCheck&) const` checks everything else about the shipped catalog. It is only called by tools and
///   tests, and may read other catalogs, pictures and texts.
///
/// Rows are never freed, so pointers to them stay valid. After newer content has arrived, they may point to old rows.
template <class T> class Catalog final : public CatalogSource {
public:
    /// `file` is "bundle/asset". Without a loader, the asset is read from that bundle.
    explicit Catalog(std::string file, AssetManager::Text (*load)() = nullptr) : CatalogSource(std::move(file), load) {}
    /// Creates a catalog for several files whose names end in a number, such as "battlepass/BattlePass_1".
    Catalog(std::string files, AssetManager::Text (*load)(int number)) : CatalogSource(std::move(files), load) {}

    /// Returns an empty record if the content has no such catalog.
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
