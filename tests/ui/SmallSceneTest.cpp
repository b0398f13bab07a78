// Tests layouts, UI, input, tweens and sound together in one small scene.

#include "engine/audio/AudioSource.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/ScrollView.h"
#include "engine/world/Camera.h"
#include "game/ui/framework/NbWindow.h"
#include "tests/support/GameDriver.h"
#include "tests/support/TextAssets.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

constexpr const char* layout = R"(
<scene>
    <object name="Camera" tag="MainCamera" position="0,0,-10"> <Camera halfHeight="10" background="#2C1A4D"/> </object>
    <object name="Creep" position="-4,-5,0">
        <SpriteRenderer picture="Pictures/Creep/BaseCreep" size="3,3"/>
        <AudioSource sound="Sounds/Match_TowerBuilt"/>
    </object>
    <object name="Screen">
        <Canvas/>
        <Showroom news="#News" creep="#Creep" list="#List"/>
        <object name="List" layout="ui/List" anchor="top" at="0,-160" size="900,600"/>
        <object name="Open" anchor="bottom" at="0,160" size="480,144">
            <Image picture="UI/button_primary"/>
            <Button on.click="Showroom.Open"/>
            <object name="Text" margins="36,14,36,28"> <Label style="button" color="textOnAccent" text="What is new?"/> </object>
        </object>
        <object name="News" active="false">
            <NbWindow windowRect="#Panel" backgroundImage="#Veil" destroyOnClose="false"/>
            <object name="Veil"> <Image color="ink"/> </object>
            <object name="Panel" size="800,600">
                <Image picture="UI/panel"/>
                <object name="Title" anchor="top" at="0,-60" size="fill,100"> <Label style="title" text="News"/> </object>
                <object name="Close" anchor="top-right" at="20,20" size="112,120">
                    <Image picture="UI/button_close"/>
                    <Button on.click="NbWindow.CloseWindow"/>
                </object>
            </object>
        </object>
    </object>
</scene>)";

class Showroom : public Component {
public:
    Ref<SceneObject> news, creep;
    Ref<ScrollView> list;

    void Describe(Fields& f) override {
        Component::Describe(f);
        f("news", news)("creep", creep)("list", list);
        f.Method("Open", this, &Showroom::Open);
    }
    void OnCreate() override {
        for (int i = 1; i <= 20; ++i) {
            SceneObject* row = SceneObject::Create("Row " + std::to_string(i), list->content->object);
            row->AddComponent<Label>()->SetText(row->name);
        }
    }
    /// Opens the window and moves the creep, which makes a sound when it arrives.
    void Open() {
        news->SetActive(true);
        Tween::Start(this, MoveTo(*creep, {4, -5, 0}, 0.5f)).OnComplete([this] {
            creep->GetComponent<AudioSource>()->Play();
        });
    }
};
const Registered<Showroom> registeredShowroom;

TEST(SmallScene, PlaysAllPartsTogether) {
    GameDriver game;
    TextAssets::Add({{"layouts/Showroom.xml", layout}});
    game.LoadScene("Showroom");
    const auto picture = [&](const char* name) {
        if (const char* folder = std::getenv("KORVANE_PICTURES"))
            game.SavePicture(std::filesystem::path(folder) / name);
    };
    picture("closed.png");

    const float before = game.Get<ScrollView>("Screen/List").NormalizedPosition().y;
    game.Drag("Screen/List", {0, -200});
    EXPECT_LT(game.Get<ScrollView>("Screen/List").NormalizedPosition().y, before);

    EXPECT_EQ(game.TextOf("Screen/Open"), "What is new?");
    game.Tap("Screen/Open");
    const NbWindow& window = game.Get<NbWindow>("Screen/News");
    EXPECT_FALSE(window.FinishedOpen());
    game.Wait(0.1);
    picture("opening.png");
    game.WaitUntil([&] { return window.FinishedOpen(); }, 1);
    EXPECT_THROW(game.Tap("Screen/Open"), std::runtime_error) << "the veil should cover the button";

    const AudioSource& sound = game.Get<AudioSource>("Creep");
    game.WaitUntil([&] { return sound.IsPlaying(); }, 1);
    EXPECT_GT(Camera::Main()->WorldToScreen(sound.object->transform.Position()).x, 540);
    picture("open.png");

    game.Tap("Screen/News/Panel/Close");
    game.WaitUntil([&] { return !window.object->IsActive(); }, 1);
    game.Tap("Screen/Open");
    game.WaitUntil([&] { return window.FinishedOpen() && window.CanNativeClose(); }, 1);
    game.PressKey(Key::Escape);
    game.WaitUntil([&] { return !window.object->IsActive(); }, 1);
    game.WaitUntil([&] { return sound.sound.IsReady(); }); // a slow machine may still be decoding it
    game.WaitUntil([&] { return !sound.IsPlaying(); }, 5);
}

} // namespace
