/*
 * Keeps the parsed rows of each catalog up to date with the loaded bundles. Bundle events raise a
 * shared counter, and `Current` reloads an edition when its number differs from that counter. New
 * text is parsed and checked, with the shipped file and then an empty record as fallbacks.
 * Catalogs enroll themselves on construction, which lets `CheckAllShipped` visit them.
 */
#include "game/core/bundles/CatalogSource.h"

#include "engine/assets/Assets.h"
#include "game/core/bundles/CatalogCheck.h"
#include "game/core/diagnostics/FirebaseLog.h"

namespace {

// Created on first use, because catalogs at namespace scope may enroll before this file's own
// variables are initialized. It is never freed, so their destructors can still use it at exit.
std::vector<CatalogSource*>& EnrolledCatalogs() {
    static auto& all = *new std::vector<CatalogSource*>;
    return all;
}

// Starts at 0 while a new `Edition` has -1, so the first access loads.
int loadedContentVersion = 0;

const bool watchingContent = [] {
    AssetManager::onAssetBundlesLoaded.Subscribe(+[] { ++loadedContentVersion; });
    AssetManager::onBundleLoadedByName.Subscribe(+[](const std::string&) { ++loadedContentVersion; });
    return true;
}();

// "data/arena" is read as the asset "arena" of the bundle `Data`.
AssetManager::Text LoadFromBundle(const std::string& file) {
    const std::size_t slash = file.find('/');
    return AssetManager::LoadTextAsset(BundleTypeOf(file.substr(0, slash)), file.substr(slash + 1));
}

} // namespace

CatalogSource::CatalogSource(std::string name, AssetManager::Text (*loader)())
    : file(std::move(name)), isFamily(false),
      load([this, loader](int) { return loader != nullptr ? loader() : LoadFromBundle(file); }) {
    EnrolledCatalogs().push_back(this);
}

CatalogSource::CatalogSource(std::string names, AssetManager::Text (*loader)(int))
    : file(std::move(names)), isFamily(true), load(loader) {
    EnrolledCatalogs().push_back(this);
}

CatalogSource::~CatalogSource() { std::erase(EnrolledCatalogs(), this); }

const CatalogSource::Edition& CatalogSource::Current(int number) {
    Edition& edition = editions[number];
    if (edition.contentVersion == loadedContentVersion) return edition;
    AssetManager::Text text = load(number);
    // The test for missing rows matters on the first load: without text, both texts are equal, and
    // the rows would stay null. Unchanged text keeps its rows and the pointers to them.
    if (!edition.rows || text != edition.text) {
        if (edition.rows) superseded.push_back(edition.rows);
        edition.rows = text ? ReadOrFallBack(*text, number) : Empty();
        edition.text = std::move(text);
    }
    // Set last, so that a load that throws is tried again on the next access.
    edition.contentVersion = loadedContentVersion;
    return edition;
}

CatalogSource::Rows CatalogSource::TryRead(const std::string& text, CatalogCheck& check) const {
    try {
        return Read(text, check);
    } catch (const std::exception& failure) {
        // A failed parse also counts as a mistake, so an empty list means that the rows aren't
        // null.
        check.mistakes.emplace_back(failure.what());
        return nullptr;
    }
}

CatalogSource::Rows CatalogSource::ReadOrFallBack(const std::string& published, int number) const {
    CatalogCheck check;
    const auto shipped = engine::Assets::TryRead(ShippedPath(number));
    const Rows wanted = TryRead(published, check);
    if (wanted && shipped && *shipped != published) Compare(wanted, *shipped, check);
    if (check.mistakes.empty()) return wanted;
    FirebaseLog::Warn(fmt::format("The published catalog {} can't be used: {}", file, check.mistakes.front()));
    // Here only a shipped copy that can't be read is rejected; mistakes added to `check` no longer
    // matter.
    const Rows rows = shipped ? TryRead(*shipped, check) : nullptr;
    return rows ? rows : Empty();
}

// Number 3 of "battlepass/BattlePass_" gives "bundles/battlepass/BattlePass_3.json"; a negative
// number adds nothing.
std::string CatalogSource::ShippedPath(int number) const {
    return fmt::format("bundles/{}{}.json", file, number < 0 ? "" : std::to_string(number));
}

std::vector<std::string> CatalogSource::ShippedPaths() const {
    if (isFamily) return engine::Assets::List("bundles/" + file);
    const std::string path = ShippedPath(unnumbered);
    return engine::Assets::Has(path) ? std::vector{path} : std::vector<std::string>();
}

std::vector<std::string> CatalogSource::CheckAllShipped() {
    std::vector<std::string> mistakes;
    for (const CatalogSource* catalog : EnrolledCatalogs())
        for (const std::string& path : catalog->ShippedPaths()) {
            CatalogCheck check;
            const Rows rows = catalog->TryRead(engine::Assets::Read(path), check);
            // Audits only rows without mistakes, which are therefore never null.
            if (check.mistakes.empty()) catalog->Audit(rows, check);
            for (const std::string& mistake : check.mistakes) mistakes.push_back(path + ": " + mistake);
        }
    return mistakes;
}
