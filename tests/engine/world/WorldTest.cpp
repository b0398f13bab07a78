#include "engine/drawing/Painter.h"
#include "engine/scene/Layout.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/window/Window.h"
#include "engine/world/Camera.h"
#include "engine/world/LineRenderer.h"
#include "engine/world/ParticleSystem.h"
#include "engine/world/SpriteRenderer.h"
#include "engine/world/TrailRenderer.h"
#include "tests/support/TextAssets.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

constexpr Pixel red{255, 0, 0, 255}, blue{0, 0, 255, 255}, green{0, 255, 0, 255}, black{0, 0, 0, 255};

/// Creates a camera that looks down on the x-z plane. Its view is 10 units high, with 10 pixels per unit.
Camera& LookDown() {
    Window::SetSize({60, 100});
    SceneObject* object = SceneObject::Create("Camera");
    object->tag = "MainCamera";
    object->transform.SetPosition({0, 10, 0});
    object->transform.SetAngles({90, 0, 0});
    return *object->AddComponent<Camera>();
}

void ExpectNear(const glm::vec3& a, const glm::vec3& b) {
    EXPECT_LT(glm::distance(a, b), 1e-3f) << a.x << ", " << a.y << ", " << a.z;
}

void AddSquare() {
    TextAssets::Add({{"resources/square.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='100' height='100'>"
                                              "<rect width='100' height='100' fill='#ffffff'/></svg>"}});
}

template <class T> T& Make(glm::vec3 position) {
    SceneObject* object = SceneObject::Create("Thing");
    object->transform.SetPosition(position);
    return *object->AddComponent<T>();
}

SpriteRenderer& MakeSprite(glm::vec3 position, const char* color) {
    SpriteRenderer& sprite = Make<SpriteRenderer>(position);
    sprite.Transform().SetAngles({90, 0, 0});
    sprite.picture = Picture("square");
    sprite.color.FromText(color);
    return sprite;
}

} // namespace

TEST(Camera, ConvertsBetweenWorldAndScreen) {
    Camera& camera = LookDown();
    EXPECT_EQ(Camera::Main(), &camera);
    ExpectNear(camera.WorldToScreen({1, 2, 3}), {40, 80, 8});
    ExpectNear(camera.ScreenToWorld({40, 80, 8}), {1, 2, 3});

    camera.Transform().Turn({0, 0, 1}, 180); // the guest sees the same board from the other side
    ExpectNear(camera.WorldToScreen({1, 2, 3}), {20, 20, 8});
}

TEST(Sprites, AreDrawnInOrder) {
    LookDown();
    AddSquare();
    MakeSprite({0, 1, 0}, "#ff0000");
    MakeSprite({0.5f, 0, 0}, "#0000ff"); // lower, so it lies behind
    SpriteRenderer& top = MakeSprite({0, 0, -2}, "#00ff00");
    MakeSprite({0, 5, -2}, "#ff0000");
    top.order = 1;
    MakeSprite({0, 0, 3}, "#ff0000").object->layer = 5;
    SceneManager::FindFirst<Camera>()->layers = {0};

    const Bitmap picture = Window::ReadPixels();
    EXPECT_EQ(picture.At(34, 50), red);
    EXPECT_EQ(picture.At(35, 50), blue);
    EXPECT_EQ(picture.At(39, 50), blue);
    EXPECT_EQ(picture.At(40, 50), black);
    EXPECT_EQ(picture.At(30, 70), green);
    EXPECT_EQ(picture.At(30, 20), black) << "its layer isn't shown";
    EXPECT_EQ(Painter::DrawCalls(), 1);
}

TEST(Sprites, FollowPivotAndFillAmount) {
    LookDown();
    AddSquare();
    SpriteRenderer& bar = MakeSprite({0, 0, 0}, "#ff0000");
    bar.size = {2, 1};
    bar.pivot = {0, 0};
    const auto shown = [] { // "X" for each red unit in the row above the origin
        const Bitmap picture = Window::ReadPixels();
        std::string row;
        for (int x = 5; x < 60; x += 10) row += picture.At(x, 45) == red ? 'X' : '.';
        return row;
    };
    EXPECT_EQ(shown(), "...XX.");
    bar.fillAmount = 0.5f;
    EXPECT_EQ(shown(), "...X..");
    bar.fillReversed = true;
    EXPECT_EQ(shown(), "....X.");
    bar.flipX = true;
    EXPECT_EQ(shown(), ".X....");
}

TEST(Sprites, OnCanvasAreDrawnBetweenGraphics) {
    LookDown().background = {0, 0, 1, 1};
    AddSquare();
    SceneObject* canvas = SceneObject::Create("Canvas");
    canvas->AddComponent<Canvas>();
    const auto addImage = [&](glm::vec2 size, const char* color) {
        Image& image = *SceneObject::Create("Image", canvas)->AddComponent<Image>();
        image.Rect().SetSize(size);
        image.color.FromText(color);
    };
    addImage({540, 540}, "#00ff00");
    SpriteRenderer& sprite = *SceneObject::Create("Effect", canvas)->AddComponent<SpriteRenderer>();
    sprite.picture = Picture("square");
    sprite.size = {360, 360}; // units of the canvas
    sprite.color.FromText("#ff0000");
    addImage({180, 180}, "#00ff00");
    Loop::Step(0);

    const Bitmap picture = Window::ReadPixels();
    std::string across;
    for (int x = 0; x < 60; x += 4) {
        const Pixel pixel = picture.At(x, 50);
        across += pixel == red ? 'R' : pixel == green ? 'G' : pixel == blue ? 'b' : '?';
    }
    EXPECT_EQ(across, "bbbbGGRGGRGbbbb");
}

TEST(Lines, HaveExactWidthAndFilledCorners) {
    LookDown();
    LineRenderer& line = Make<LineRenderer>({0, 0, 0});
    line.points = {{-2, 0, 0}, {2, 0, 0}, {2, 0, 3}};
    line.width = 0.6f;
    line.colorAlong.FromText("#ff0000");
    const Bitmap picture = Window::ReadPixels();
    int covered = 0;
    for (int y = 40; y < 60; ++y) covered += picture.At(30, y).r;
    EXPECT_NEAR(covered / 255.0f, 6, 0.1f);
    EXPECT_EQ(picture.At(52, 51), red) << "the outer corner is filled";
}

TEST(WorldComponents, AreReadFromLayouts) {
    TextAssets::Add({{"layouts/Effect.xml", R"(<object name="Effect" layer="28">
        <Camera layers="28, 3" halfHeight="9"/>
        <LineRenderer points="[[0,0,0],[1,0,2]]" widthAlong="0 1, 1 0" colorAlong="#ff0000, #00ff00, #0000ff 0.8, #ffffff"/>
        <ParticleSystem lifetime="0.5..2" shape="ring" bursts='[{"time":0.5,"count":3}]' startColor="#ff0000" on.stopped="ParticleSystem.Play"/>
        <BoxCollider size="1,2,3"/>
        <TrailRenderer/> <WorldText text="7"/> <Animator states="Effect" clips='{"Idle":"Other"}'/>
    </object>)"}});
    EXPECT_EQ(Layout::Check("Effect"), std::vector<std::string>());
    const SceneObject& effect = Layout::Template("Effect");
    EXPECT_EQ(effect.layer, 28);
    EXPECT_EQ(effect.GetComponent<Camera>()->layers, (LayerMask{3, 28}));
    const LineRenderer& line = *effect.GetComponent<LineRenderer>();
    EXPECT_EQ(line.points.at(1), glm::vec3(1, 0, 2));
    EXPECT_EQ(line.colorAlong.At(0.4f), (Color{0, 1, 0, 1})) << "halfway to its neighbour at 0.8";
    const ParticleSystem& particles = *effect.GetComponent<ParticleSystem>();
    EXPECT_EQ(particles.lifetime, ValueRange(0.5f, 2));
    EXPECT_EQ(particles.shape, ParticleSystem::Shape::Ring);
    EXPECT_EQ(particles.bursts.at(0).count, 3);
}

TEST(Particles, LiveForTheirLifetime) {
    static int stopped = 0;
    SceneObject* object = SceneObject::Create("Effect");
    object->SetActive(false);
    ParticleSystem& system = *object->AddComponent<ParticleSystem>();
    system.duration = 0.5f;
    system.rate = 20;
    system.bursts = {{0, 5}};
    system.lifetime = 1;
    ParticleSystem& nested = *SceneObject::Create("Sparks", object)->AddComponent<ParticleSystem>();
    nested.duration = 0.1f;
    nested.bursts = {{0, 3}};
    nested.lifetime = 2;
    system.onStopped.Subscribe(+[] { ++stopped; });

    object->SetActive(true);
    Loop::Step(0); // the effect starts
    Loop::Step(0.25);
    EXPECT_EQ(system.Particles().size(), 10u);
    EXPECT_EQ(nested.Particles().size(), 3u);
    Loop::Step(0.25);
    EXPECT_EQ(system.Particles().size(), 15u);
    EXPECT_FALSE(system.IsPlaying());
    Loop::Step(0.8);
    EXPECT_EQ(system.Particles().size(), 5u) << "the first were born half a second earlier";
    Loop::Step(0.5);
    EXPECT_EQ(system.Particles().size(), 0u);
    EXPECT_EQ(stopped, 0) << "sparks still fly";
    Loop::Step(0.5);
    Loop::Step(0.5);
    EXPECT_EQ(stopped, 1);

    object->SetActive(false);
    object->SetActive(true); // a pooled effect plays again
    Loop::Step(0.1);
    EXPECT_EQ(system.Particles().size(), 7u);
}
