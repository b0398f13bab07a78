/*
 * Drives a gallery of layout elements, and some device services beside it, as a player would: by
 * taps, drags, keys and window sizes. The LayoutGallery fixture opens the gallery from the menu,
 * and its tests find parts by name, act on them, let frames pass and read the resulting sizes,
 * colors, sounds or windows. The frames in between matter, since layout and animations change only
 * as the game runs. The tests with a plain GameDriver build the few objects that they need
 * themselves.
 */
#include "engine/assets/Assets.h"
#include "engine/core/Json.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/PictureStore.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/window/Window.h"
#include "game/core/NbGameManager.h"
#include "game/core/testers/SROptions.h"
#include "game/device/AudioManager.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/ui/elements/ScreenshotUtility.h"
#include "game/ui/framework/AndroidBackButtonHandler.h"
#include "game/ui/framework/NbDialogMono.h"
#include "game/ui/framework/NbToggle.h"
#include "game/ui/layout/ScreenOrientationSwitcher.h"
#include "game/ui/sizing/DeviceOrientationHandler.h"
#include "game/ui/widgets/VrScrollRect.h"
#include "game/ui/widgets/VrScrollSnapBehaviour.h"
#include "tests/published/PublishedMenu.h"
#include "tests/support/RepeatCount.h"
#include "tests/support/TextAssets.h"

namespace {

// Opens the gallery on top of the published menu before each test. The content is published first,
// so that it's there when the gallery opens.
class LayoutGallery : public PublishedMenu {
protected:
    void SetUp() override {
        PublishedMenu::SetUp();
        Publish("data", {{"MenuCanvasContent.json", R"({"menuCanvasContents": [{"page": 1, "isLive": false}]})"}});
        SROptions::Press("OpenLayoutGallery");
        game.Wait(1);
    }
    static engine::RectTransform& RectOf(const std::string& name) { return engine::RectTransform::Of(Part(name)); }
    // The wait gives the tapped part time to react. Pass 0 to tap again at once.
    void Tap(const std::string& name, double thenWait = 0.3) {
        game.Tap(NbPlayTests::PositionOf(Part(name)));
        game.Wait(thenWait);
    }
};

} // namespace

TEST_F(LayoutGallery, SizesFollowTheirRules) {
    Picture("gallery");
    EXPECT_NEAR(RectOf("Quarter").Width(), 270, 1);
    EXPECT_EQ(RectOf("Cell1").AnchoredPosition().y - RectOf("Cell2").AnchoredPosition().y, 50);
    // The outline must cover the grid: the same size and the same lower corner, each within a
    // pixel.
    EXPECT_NEAR(glm::distance(RectOf("Outline").ScreenRect().Size(), RectOf("Grid").ScreenRect().Size()), 0, 1);
    EXPECT_NEAR(glm::distance(RectOf("Outline").ScreenRect().min, RectOf("Grid").ScreenRect().min), 0, 1);
    EXPECT_FALSE(Part("Elsewhere").IsActive());
    EXPECT_TRUE(Part("HomeTab").IsActive());
    EXPECT_FALSE(Part("ShopTab").IsActive());
    EXPECT_EQ(Read(Part("Title")), "SETTINGS: " + NbGameManager::AppVersion);
    // Either answer is right, so only other texts fail.
    EXPECT_TRUE(Read(Part("Chance")) == "yes" || Read(Part("Chance")) == "no");

    EXPECT_NEAR(RectOf("Above").Height(), 250, 1);
    // Without ads the part grows from 250 to 400. The layout needs frames to follow, so the height
    // is read after two of them.
    NbGameManager::showAds = false;
    game.PlayFrames(2);
    EXPECT_NEAR(RectOf("Above").Height(), 400, 1);

    Tap("Create");
    Tap("Loose");
    EXPECT_TRUE(Part("Shelf").IsActive());
    Tap("Destroy");
    EXPECT_FALSE(Part("Shelf").IsActive());
}

TEST_F(LayoutGallery, ToggleIgnoresEarlyTapAndTintsContent) {
    // The toggle ignores a tap right after the gallery has opened. The longer wait lets this time
    // pass, so that the next press counts.
    Tap("Tinted", 1.5);
    EXPECT_FALSE(Part("Tinted").GetComponent<NbToggle>()->IsOn()) << "too early";
    const glm::vec2 place = NbPlayTests::PositionOf(Part("Tinted"));
    // Pressing and releasing are separate here, because the tint and the smaller scale show only
    // while the finger is down. They apply to the content, while the toggle itself keeps its scale
    // of 1.
    game.Press(place);
    game.Wait(0.3);
    EXPECT_EQ(Part("Heart").GetComponent<engine::Image>()->color.g, 0);
    EXPECT_LT(Part("Heart").transform.LocalScale().x, 1);
    EXPECT_EQ(Part("Tinted").transform.LocalScale().x, 1);
    game.Release(place);
    game.Wait(0.3);
    EXPECT_EQ(Part("Heart").GetComponent<engine::Image>()->color.g, 1);
    EXPECT_NEAR(RectOf("Gap").Width(), 50, 0.1);
}

TEST_F(LayoutGallery, RowsDriftEndlesslyAndPagesFade) {
    EXPECT_EQ(Part("Belt").Children().size(), 18u);
    const auto x = [] { return RectOf("Belt").AnchoredPosition().x; };
    const float before = x();
    game.Wait(2);
    // The row drifts by about 15 units per second.
    EXPECT_NEAR(x() - before, 30, 3);
    // The comma joins the drag and the two frames into one loop body. Eight drags of 400 would
    // move the row by 3200, but it must stay near -900, since it wraps around.
    for (int swipe = 0; swipe < 8; ++swipe)
        game.Drag(NbPlayTests::PositionOf(Part("Endless")),
                  NbPlayTests::PositionOf(Part("Endless")) + glm::vec2(400, 0), 0.3),
            game.PlayFrames(2);
    EXPECT_NEAR(x(), -900, 500);

    auto& pager = *Part("Pager").GetComponent<VrScrollSnapBehaviour>();
    const auto alpha = [](const char* leaf) { return Part(leaf).GetComponent<engine::CanvasGroup>()->alpha; };
    int presses = 0;
    pager.onMouseUp.Subscribe(&presses, [&] { ++presses; });
    game.Drag(NbPlayTests::PositionOf(Part("Pager")), NbPlayTests::PositionOf(Part("Pager")) - glm::vec2(300, 0));
    game.Wait(1);
    // The drag still counts as a press, although it doesn't scroll.
    EXPECT_EQ(presses, 1);
    EXPECT_EQ(pager.ScrolledPercentage(), 0) << "fingers must not move the pages";
    pager.SetScrollPosition(RectOf("Leaves").AnchoredPosition().x - 100);
    game.PlayFrames(2);
    // A page that is 100 units away from its place has lost a quarter of its opacity.
    EXPECT_NEAR(alpha("Leaf0"), 0.75, 0.01);
    Tap("Next", 2);
    EXPECT_EQ(std::pair(alpha("Leaf0"), alpha("Leaf1")), std::pair(1.0f, 1.0f))
        << "at an end all pages must be fully visible";
    Tap("Previous", 2);
    Tap("End", 2);
    EXPECT_EQ(pager.ScrolledPercentage(), 1);
}

TEST_F(LayoutGallery, ButtonsPlaySoundsAndOpenPopups) {
    int effects = 0, changes = 0;
    AudioManager::onEffectPlayedE.Subscribe(&effects, [&](const engine::Sound&, float) { ++effects; });
    Tap("Preset");
    Tap("Effect");
    EXPECT_EQ(effects, 2);
    AudioManager::PlayMusic("Menu_Music");
    Tap("Pause");
    EXPECT_FALSE(AudioManager::IsMusicPlaying("Menu_Music"));
    Tap("Resume");
    EXPECT_TRUE(AudioManager::IsMusicPlaying("Menu_Music"));
    Tap("Track");
    EXPECT_TRUE(Part("Track").GetComponent<engine::AudioSource>()->IsPlaying());

    // The manager has several sources, and the first that plays is taken as the music. This needs
    // the music resumed above; the track plays on a source of its own part.
    const auto sources = AudioManager::Instance()->object->GetComponents<engine::AudioSource>();
    const engine::AudioSource& music = **std::ranges::find_if(sources, &engine::AudioSource::IsPlaying);
    // Lowering twice must not add up: the volume becomes 0.8 / 3, not 0.8 / 9. After the second
    // that was asked for, it returns to 0.8.
    for (int again = 0; again < 2; ++again) AudioManager::LowerVolume("Menu_Music", 1);
    EXPECT_FLOAT_EQ(music.volume, 0.8f / 3);
    game.Wait(1.1);
    EXPECT_FLOAT_EQ(music.volume, 0.8f);
    AudioManager::OnAudioSettingsChanged.Subscribe(&changes, [&] { ++changes; });
    AudioManager::ChangeAudioSettings(true, true);
    EXPECT_EQ(changes, 1);

    // No wait here, so the second toast is requested while the first is still showing. The note is
    // then visible after 2.5 seconds, and gone 1.5 seconds later.
    Tap("Toast", 0);
    Tap("Toast", 2.5);
    EXPECT_TRUE(Part("Note").IsActive()) << "the second toast";
    game.Wait(1.5);
    EXPECT_FALSE(Part("Note").IsActive());
    Tap("Page");
    EXPECT_EQ(NbPrefs::GetInt("instagramOpened"), 1);
    Tap("Records", 1);
    EXPECT_TRUE(NbModal::Top()->object->name.starts_with("Records"));
    // Removes the window, since it would lie over the next button.
    engine::Destroy(NbModal::Top()->object);
    Tap("Season", 1);
    EXPECT_NE(NbPlayTests::FindText("Season Ended"), nullptr);
    AudioManager::onEffectPlayedE.Unsubscribe(&effects);
}

TEST_F(LayoutGallery, ReportsOrientationWhereAllowed) {
    std::string heard;
    ScreenOrientationSwitcher::PreOrientationChange.Subscribe(
        &heard, [&](bool) { heard += ScreenOrientationSwitcher::isVertical ? "stands " : "lies "; });
    ScreenOrientationSwitcher::PostOrientationChange.Subscribe(
        &heard, [&](bool) { heard += ScreenOrientationSwitcher::isVertical ? "stands " : "lies "; });
    ScreenOrientationSwitcher& switcher = *ScreenOrientationSwitcher::Instance();
    switcher.allowLandscape = true;
    // The general permission isn't enough: with both device permissions off, a wide window must
    // not raise an event.
    switcher.allowPhoneLandscape = switcher.allowTabletLandscape = false;
    engine::Window::SetSize({1920, 1080});
    game.PlayFrames(3);
    EXPECT_EQ(heard, "");
    switcher.allowPhoneLandscape = switcher.allowTabletLandscape = true;
    // The window already has its wide size, so the check is called by hand after the permissions
    // change.
    switcher.OnRectChanged();
    // The first event still sees the old orientation and the second the new one, so the flag
    // changes between them.
    EXPECT_EQ(heard, "stands lies ");

    using Orientation = DeviceOrientationHandler::Orientation;
    DeviceOrientationHandler& handler = *DeviceOrientationHandler::Instance();
    std::vector<Orientation> told;
    handler.OnDeviceOrientationChanged.Subscribe(&told, [&](Orientation now) { told.push_back(now); });
    const auto turn = [&](glm::vec2 size) {
        RectOf("Note").Parent()->SetSize(size);
        game.PlayFrames(2);
    };
    handler.allowPhoneLandscape = handler.allowAnyLandscape = false;
    turn({1920, 1080});
    // The shape is reported as landscape, but the orientation in use stays vertical.
    EXPECT_TRUE(handler.IsLandscapeMode() && handler.IsVertical()) << "landscape isn't allowed";
    handler.allowPhoneLandscape = handler.allowAnyLandscape = true;
    // One pixel more than before, so that the size really changes again.
    turn({1920, 1081});
    EXPECT_EQ(Read(Part("Note")), "It lies");
    turn({1080, 1920});
    // Exactly two reports: the turn without permission must not have caused one.
    EXPECT_EQ(told, (std::vector{Orientation::LandscapeRight, Orientation::Portrait}));
    // These events are static, while their handlers refer to a local string, so they must be
    // removed before the test ends.
    ScreenOrientationSwitcher::PreOrientationChange.Unsubscribe(&heard);
    ScreenOrientationSwitcher::PostOrientationChange.Unsubscribe(&heard);
}

TEST_F(LayoutGallery, ListCanRequireLongerDrag) {
    engine::SceneObject& list = *engine::Instantiate(engine::Layout::Template("ui/List"), &Part("Screen"));
    for (int row = 0; row < 20; ++row)
        engine::Instantiate(engine::Layout::Template("gallery/Heading"), list.Find("Content"));
    auto& view = *list.GetComponent<VrScrollRect>();
    view.minimumDragDistance = 150;
    game.PlayFrames(2);
    for (const float pixels : {100, 300}) {
        game.Drag(NbPlayTests::PositionOf(list), NbPlayTests::PositionOf(list) - glm::vec2(0, pixels), 0.5);
        // The list starts at 1, its top. The drag of 100 pixels is below the minimum of 150 and
        // must leave it there; the one of 300 must scroll.
        EXPECT_EQ(view.NormalizedPosition().y<0.99f, pixels> 150) << pixels;
    }

    // The component is found by its type's name and gets its new mode through JSON, as this test
    // has no typed access to it.
    for (engine::Component* each : NbModal::Top()->object->Components())
        if (each->Is("ToastController")) engine::FromJson(R"({"mode": "Animate"})", *each);
    Tap("Toast", 0.05);
    EXPECT_TRUE(Part("Note").IsActive());
    EXPECT_EQ(RectOf("Note").AnchoredPosition(), glm::vec2(0));
    game.Wait(2.2);
    EXPECT_FALSE(Part("Note").IsActive());
}

TEST(DeviceOrientation, IsPortraitDuringStart) {
    GameDriver game;
    engine::SceneObject& screen = *engine::SceneObject::Create("Screen");
    // The object stays inactive until its size and both flags are set, so the handler finds them
    // when it's activated.
    screen.SetActive(false);
    engine::RectTransform::Of(screen).SetSize({1920, 1080});
    auto& handler = *screen.AddComponent<DeviceOrientationHandler>();
    handler.subscribeToSceneChange = handler.lockVerticalInPreload = true;
    screen.SetActive(true);
    for (const char* scene : {"_preload", "StandardMenu"}) {
        // Raises the event without loading a scene. The screen is wide both times, so only the
        // scene's name can make the handler report vertical.
        engine::SceneManager::onActiveSceneChanged("", scene);
        game.PlayFrames();
        EXPECT_EQ(handler.IsVertical(), std::string_view(scene) == "_preload");
    }
}

TEST(SoundList, CanStartTrackByItself) {
    GameDriver game;
    const std::string path = "resources/Sounds/sounds.json";
    auto list = nlohmann::json::parse(engine::Assets::Read(path));
    list["menuMusic"][0]["playOnAwake"] = true;
    // The changed list must be in place before AudioManager::Create. Only the menu's track has the
    // flag, so the match's track must stay silent.
    TextAssets::Add({{path, list.dump()}});
    AudioManager::Create();
    EXPECT_TRUE(AudioManager::IsMusicPlaying("Menu_Music"));
    EXPECT_FALSE(AudioManager::IsMusicPlaying("Match_Music"));
}

TEST(GameWindow, SavesScreenshotAndHidesOnBackKey) {
    GameDriver game;
    engine::Window::SetSize({64, 64});
    engine::SceneObject& screen = *engine::SceneObject::Create("Screen");
    auto& camera = *screen.AddComponent<ScreenshotUtility>();
    camera.screenshotPath = engine::Folders::Data();
    camera.TakeScreenshot();
    game.PlayFrames(2);
    // The two bytes FF D8 start each JPEG file.
    EXPECT_TRUE(engine::ReadFile(camera.lastScreenshotPath).bytes.starts_with("\xFF\xD8")) << "a JPG file";

    struct Watcher : engine::Component {
        bool isAway = false;
        void OnAppPause(bool paused) override { isAway = paused; }
    };
    const Watcher& watcher = *screen.AddComponent<Watcher>();
    auto& handler = *screen.AddComponent<AndroidBackButtonHandler>();
    engine::SceneObject::Create("Panel", &screen)->AddComponent<NbDialogMono>();
    game.PlayFrames();
    ASSERT_TRUE(AndroidBackButtonHandler::HasActiveDialogs());
    // Empties the stack, so that the back key below meets no dialog and only
    // `minimizeOnEmptyStack` decides.
    AndroidBackButtonHandler::ClearAll();
    EXPECT_FALSE(AndroidBackButtonHandler::HasActiveDialogs());
    // `false` must come first: `isAway` stays true once the app has been paused, until it's told
    // otherwise.
    for (const bool minimizes : {false, true}) {
        handler.minimizeOnEmptyStack = minimizes;
        game.PressKey(engine::Key::Escape);
        game.PlayFrames(2);
        EXPECT_EQ(watcher.isAway, minimizes);
    }
}

TEST_F(PublishedMenu, DropsPicturesOfEarlierWindowSizes) {
    const auto drawAt = [&](int step, int frames) {
        // Keeps the format of 9 to 16; a step of 60 gives 540 x 960.
        engine::Window::SetSize(glm::ivec2(9, 16) * step);
        for (int frame = 0; frame < frames; ++frame) {
            game.PlayFrames();
            engine::Painter::MakeFrame(engine::Window::Size());
        }
    };
    const int resizes = RepeatCount("KORVANE_RESIZES", 8);
    // The steps are 60, 67, 74 and so on, up to 120 at most. As 61 is prime, none repeats within
    // 61 resizes, so each one needs pictures of a new size.
    for (int resize = 0; resize < resizes; ++resize) drawAt(60 + resize * 7 % 61, 14);
    // A step of 59 is below all earlier ones, so this size is new too. The 200 frames give the
    // older pictures time to be dropped.
    drawAt(59, 200);
    // At most two sizes may remain, but not none, since the background is still being drawn.
    EXPECT_LE(engine::PictureStore::Find("Backgrounds/Arenas/arena_0").drawn.size(), 2u);
    EXPECT_GE(engine::PictureStore::Find("Backgrounds/Arenas/arena_0").drawn.size(), 1u);
}
