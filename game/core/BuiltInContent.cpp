/*
 * Registers the content folders and the layout overrides with the engine, then tells the scene
 * manager how to build scenes and which names they have. Downloads get the same packed folder that
 * the engine reads. Paths start at the program's own folder, so the working directory doesn't
 * matter.
 */
#include "game/core/BuiltInContent.h"

#include "engine/assets/Assets.h"
#include "engine/scene/Layout.h"
#include "engine/scene/Scene.h"
#include "services/content/ContentHost.h"

namespace {

std::filesystem::path ProgramFolder() { return std::filesystem::canonical("/proc/self/exe").parent_path(); }

/// Lets content replace layouts: if "layouts/Prefabs/OverrideRecords.xml" exists, it is read instead of
/// "layouts/menu/Records.xml", and so on.
class LayoutOverrides : public engine::AssetSource {
public:
    bool Has(const std::string& path) const override { return !OverrideOf(path).empty(); }
    std::optional<std::string> Read(const std::string& path) const override {
        const std::string other = OverrideOf(path);
        return other.empty() ? std::nullopt : engine::Assets::TryRead(other);
    }
    std::vector<std::string> List() const override { return {}; }

private:
    // Returns the path of the replacement, or an empty string if there is none. `Has` and `Read`
    // both rely on this, so they can't disagree.
    static std::string OverrideOf(const std::string& path) {
        const std::string folder = "layouts/Prefabs/";
        // Paths inside the override folder are turned away, so that the lookup of a replacement
        // below doesn't search for a replacement of the replacement.
        if (!path.starts_with("layouts/") || path.starts_with(folder)) return {};
        const std::string other = folder + "Override" + path.substr(path.rfind('/') + 1);
        return engine::Assets::Has(other) ? other : std::string();
    }
};

} // namespace

std::filesystem::path BuiltInContent::PackedFolder() { return ProgramFolder() / "packed"; }

void BuiltInContent::Open() {
    static bool open = false;
    if (open) return;
    open = true;
    engine::Assets::AddFolder((ProgramFolder() / "content").string());
    engine::Assets::AddFolder((ProgramFolder() / "expanded").string()); // generated from the content's TOML files
    engine::Assets::AddFolder(PackedFolder().string());
    engine::Assets::Add(std::make_shared<LayoutOverrides>());
    services::ContentHost::Instance().folder = PackedFolder();
    engine::SceneManager::SetBuilder(&engine::Layout::BuildScene, &engine::Layout::Exists);
    engine::SceneManager::SetSceneNames({"Splash", "_preload", "StandardMenu", "Main"});
}
