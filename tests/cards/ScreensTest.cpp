#include "engine/scene/Layout.h"
#include "engine/ui/Canvas.h"
#include "engine/window/Window.h"
#include "game/cards/screens/InventoryDisplay.h"
#include "game/cards/screens/PlayerPrefab.h"
#include "game/cards/screens/StatsWindow.h"
#include "tests/cards/Collection.h"

/// The collection page, in a scene of its own.
class ScreensTest : public Collection {
protected:
    void SetUp() override {
        Collection::SetUp();
        engine::SceneObject* canvas = engine::SceneObject::Create("Canvas");
        canvas->AddComponent<engine::Canvas>();
        page = engine::Instantiate(engine::Layout::Template("cards/InventoryPage"), canvas);
        game.Frames(3);
    }
    engine::SceneObject* page = nullptr;
};

TEST_F(ScreensTest, Look) {
    game.SavePicture("/tmp/cards1.png");
}
