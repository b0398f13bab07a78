#include "game/core/BuiltInContent.h"

#include "engine/assets/Assets.h"
#include "engine/scene/Layout.h"
#include "engine/scene/Scene.h"
#include "services/content/ContentHost.h"

namespace {
std::filesystem::path ProgramFolder() { return std::filesystem::canonical("/proc/self/exe").parent_path(); }
} // namespace

std::filesystem::path BuiltInContent::PackedFolder() { return ProgramFolder() / "packed"; }

void BuiltInContent::Open() {
    static bool open = false;
    if (open) return;
    open = true;
    engine::Assets::AddFolder((ProgramFolder() / "content").string());
    engine::Assets::AddFolder((ProgramFolder() / "expanded").string()); // what the build made of the cards' source
    engine::Assets::AddFolder(PackedFolder().string());
    services::ContentHost::Instance().folder = PackedFolder();
    engine::SceneManager::SetBuilder(&engine::Layout::BuildScene, &engine::Layout::Exists);
    engine::SceneManager::SetSceneNames({"Splash", "_preload", "StandardMenu", "Main"});
}
