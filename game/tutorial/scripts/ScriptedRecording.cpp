/*
 * Builds a cassette from two text assets, parsing the metadata from JSON first because the
 * recording is read with it, and turns an absent asset into an exception that names it.
 */
#include "game/tutorial/scripts/ScriptedRecording.h"

#include "engine/core/Json.h"
#include "game/core/bundles/AssetManager.h"
#include "game/opponents/recordings/Cassette.h"

static std::string TutorialText(const std::string& name) {
    const auto text = AssetManager::LoadTutorialTextAsset(name);
    if (!text) throw std::invalid_argument("There is no text " + name + " in the tutorial bundle");
    return *text;
}

std::shared_ptr<const Cassette> LoadScriptedRecording(const std::string& recording, const std::string& metadata) {
    return std::make_shared<Cassette>(
        Cassette::Read(engine::FromJson<CassetteMetadata>(TutorialText(metadata)), TutorialText(recording)));
}
