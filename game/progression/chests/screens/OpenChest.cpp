#include "game/progression/chests/screens/OpenChest.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

static const engine::Registered<OpenChest> registeredOpenChest;

void OpenChest::SetInfo(const Info& info) {
    object->FindDeep("Chest")->GetComponent<engine::Image>()->SetPicture(info.chestImage);
    const std::pair<const char*, const std::string&> lines[] = {
        {"Common", info.common}, {"Rare", info.rare}, {"Epic", info.epic}, {"Coins", info.coins}, {"Gems", info.gems}};
    for (const auto& [name, text] : lines) {
        engine::SceneObject& line = *object->FindDeep(name);
        line.SetActive(!text.empty());
        line.Find("Amount")->GetComponent<engine::Label>()->SetText(text);
    }
}
