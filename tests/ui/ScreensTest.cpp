#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Control.h"
#include "engine/window/Window.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/framework/MenuInputManager.h"
#include "game/ui/menu/StandardUIController.h"
#include "tests/support/NbPlayTests.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

constexpr float fingertip = 144;  // units: 48 dp
constexpr float smallest = 0.69f; // share of its size that a text may shrink to

std::set<std::string> faults;

void CheckScreen(const std::string& where) {
    for (const Control* control : SceneManager::FindAll<Control>()) {
        const auto* face = control->GetComponent<Graphic>();
        if (!control->IsInteractable() || face == nullptr || !face->touchable) continue;
        const glm::vec2 size = face->Rect().Size() * glm::vec2(control->Transform().WorldScale()) /
                                   Canvas::Of(*control->object)->ScaleFactor() +
                               2 * face->touchMargin;
        if (std::min(size.x, size.y) < fingertip - 1)
            faults.insert(
                fmt::format("{} is too small for a finger: {:.0f} x {:.0f}", control->object->Path(), size.x, size.y));
    }
    for (const Label* label : SceneManager::FindAll<Label>()) {
        const glm::vec2 room = label->Rect().Size(), text = label->Block().Size();
        if (text.x > room.x + 2 || text.y > room.y * 1.25f + 2 ||
            label->Block().Scale() < smallest) // lines are a little higher than letters
            faults.insert(fmt::format("{} doesn't fit {}: \"{}\" is {:.0f} x {:.0f} in {:.0f} x {:.0f}", where,
                                      label->object->Path(), label->VisibleText(), text.x, text.y, room.x, room.y));
    }
}

} // namespace

TEST(Screens, FitFingersAndEveryLanguage) {
    GameDriver game;
    NbPlayTests::StartGame(game);
    UserData& player = *UserData::Instance(); // who has much to show
    player.SetNickname("Wolfgang Amadeus");
    player.SetTotalTrophyAmount(8888);
    player.SetFreemiumCurrency(888'888);
    player.SetPremiumCurrency(88'888);
    for (const glm::ivec2 size :
         {glm::ivec2(1080, 1920), glm::ivec2(1080, 2400), glm::ivec2(600, 800), glm::ivec2(1600, 900)})
        for (const LocalizedLanguage& language : std::vector(LocalizationManager::Languages())) {
            Window::SetSize(size);
            LocalizationManager::SetLocalizedLanguage(language.languageCode);
            game.Wait(1.5);
            const std::string where = fmt::format("{} at {} x {}", language.languageName, size.x, size.y);
            CheckScreen(where);
            for (const char* window : {"menu/SettingsWindow", "menu/LanguageSelection", "popups/PurchaseSuccess",
                                       "popups/ProcessingTransaction", "ui/PanelAppRating"}) {
                const Ref<SceneObject> opened = StandardUIController::Instance()->OpenWindow(window);
                game.Wait(0.5);
                CheckScreen(where);
                Destroy(opened);
            }
            MenuInputManager::QuitGamePopup();
            game.Wait(0.5);
            CheckScreen(where);
        }
    for (const std::string& fault : faults) ADD_FAILURE() << fault;
}
