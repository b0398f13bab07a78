/*
 * Draws through Painter layers and checks the resulting pixels, the pictures kept in memory and
 * the parts of a frame that are redrawn. A layer is a function that runs anew for every frame, so
 * tests change the variables it captured and then ask for another frame through ReadPixels,
 * DrawFrame or MakeFrame. ReadPixels gives the finished picture, while Card takes frames whose
 * pixels don't matter. Pictures come from SVG text registered in memory, and the store draws them
 * at the size a layer asks for.
 */
#include "engine/core/Random.h"
#include "engine/drawing/DrawTarget.h"
#include "engine/drawing/Frame.h"
#include "engine/drawing/Light.h"
#include "engine/drawing/PictureDrawing.h"
#include "engine/drawing/PictureStore.h"
#include "engine/drawing/Sheets.h"
#include "engine/drawing/cells/FrameCells.h"
#include "engine/drawing/cells/MemoryTarget.h"
#include "engine/window/Window.h"
#include "tests/support/TextAssets.h"

#include <gtest/gtest.h>

using namespace engine;

namespace engine {
// Lets GoogleTest print the channels when a comparison fails. It is found through the namespace of
// Pixel, so it can't move into the unnamed one below.
void PrintTo(const Pixel& pixel, std::ostream* out) {
    *out << fmt::format("({}, {}, {}, {})", pixel.r, pixel.g, pixel.b, pixel.a);
}
} // namespace engine

namespace {

constexpr Pixel black{0, 0, 0, 255}, white{255, 255, 255, 255}, red{255, 0, 0, 255}, blue{0, 0, 255, 255};

class Card : public DrawTarget {
public:
    glm::ivec2 Size() const override { return {9, 9}; }
    void Clear(const Color&) override {}
    void Draw(const Batch&) override {}
};

// Sets the size before reading, since the bitmap has the size of the window. The function runs
// during ReadPixels, so whatever it captures by reference must still exist then.
Bitmap Paint(glm::ivec2 size, std::function<void()> draw) {
    Window::SetSize(size);
    Painter::AddLayer(0, std::move(draw));
    return Window::ReadPixels();
}

/// Returns the largest difference in any channel of any pixel.
int Difference(const Bitmap& a, const Bitmap& b) {
    // The loops follow the size of the first bitmap, so the second must be at least as large.
    int most = 0;
    for (int y = 0; y < a.Size().y; ++y)
        for (int x = 0; x < a.Size().x; ++x) {
            const Pixel p = a.At(x, y), q = b.At(x, y);
            most = std::max({most, std::abs(p.r - q.r), std::abs(p.g - q.g), std::abs(p.b - q.b), std::abs(p.a - q.a)});
        }
    return most;
}

} // namespace

TEST(Painter, TriangleSeamsAreDrawnOnce) {
    // Half-transparent triangles around an odd middle: a pixel drawn twice would be lighter, a missed one black.
    const Bitmap bitmap = Paint({40, 40}, [] {
        Vertex corners[5];
        const glm::vec2 places[] = {{17.3f, 22.9f}, {0, 0}, {40, 0}, {40, 40}, {0, 40}};
        for (int i = 0; i < 5; ++i) corners[i].position = places[i], corners[i].a = 128;
        // The second triangle runs round the other way than its neighbours, so the shared edges
        // must also work between opposite directions. White at alpha 128 over black gives 128; a
        // second coat would give about 192.
        Painter::Triangles(nullptr, corners, std::array{0, 1, 2, 0, 3, 2, 0, 3, 4, 0, 4, 1});
    });
    for (int y = 0; y < 40; ++y)
        for (int x = 0; x < 40; ++x) ASSERT_EQ(bitmap.At(x, y), (Pixel{128, 128, 128, 255})) << x << ", " << y;
}

TEST(Painter, ClipsCombineAndLaterCallsAreOnTop) {
    const Bitmap bitmap = Paint({10, 10}, [] {
        drawing::Plain({}, {10, 10}, {1, 0, 0, 1});
        Painter::PushClip({2, 2, 6, 6});
        // Only what lies in both clips is drawn, here the pixels from 2 to 4 on each axis.
        Painter::PushClip({0, 0, 5, 5});
        drawing::Plain({}, {10, 10}, {0, 0, 1, 1});
        Painter::PopClip();
        Painter::PopClip();
        // Both clips are gone by now, so this reaches the corner: half white over red leaves red
        // at 255 and lifts the others to 128.
        drawing::Plain({.origin = {9, 9}}, {1, 1}, {1, 1, 1, 0.5f});
    });
    EXPECT_EQ(bitmap.At(1, 1), red);
    EXPECT_EQ(bitmap.At(2, 2), blue);
    EXPECT_EQ(bitmap.At(4, 4), blue);
    EXPECT_EQ(bitmap.At(5, 5), red);
    EXPECT_EQ(bitmap.At(9, 9), (Pixel{255, 128, 128, 255}));
}

TEST(Painter, FailedBatchDoesNotStopOthers) {
    class WeakCard : public Card {
    public:
        std::size_t drawn = 0;
        void Draw(const Batch& batch) override {
            if (batch.blend == Blend::Add) throw std::runtime_error("The picture is too large");
            drawn += batch.indices.size();
        }
    } card;
    for (const Blend blend : {Blend::Normal, Blend::Add, Blend::Normal, Blend::Add})
        Painter::AddLayer(0, [blend] {
            Painter::Triangles(nullptr, std::array<Vertex, 3>{}, std::array{0, 1, 2}, blend);
        });
    // The two normal batches bring 3 indices each, hence 6, although one that throws lies between
    // them. The frame must also end properly, or the painter would stay active.
    Painter::DrawFrame(card);
    EXPECT_EQ(card.drawn, 6u);
    EXPECT_FALSE(Painter::IsActive());
}

TEST(Pictures, AreSharpAtAnySize) {
    // A white square with a blue frame of 2 units.
    TextAssets::Add({{"resources/Test/frame.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='10' height='10'>"
                                                  "<rect width='10' height='10' fill='#0000ff'/>"
                                                  "<rect x='2' y='2' width='6' height='6' fill='#ffffff'/></svg>"},
                     {"resources/Test/slices.json", R"({"frame": {"size": [10, 10], "border": [2, 2, 2, 2]}})"}});
    const Picture frame("Test/frame");
    EXPECT_EQ(frame.Size(), glm::vec2(10, 10));
    // The border is 2 of 10 units wide. Stretching to 40 makes it 8 pixels, slicing keeps it at 2,
    // and slicing under axes of length 2 doubles it to 4.
    const Bitmap bitmap = Paint({120, 40}, [&] {
        drawing::Stretched(frame, {}, {40, 40});
        drawing::Sliced(frame, {.origin = {40, 0}}, {40, 40});
        drawing::Sliced(frame, {.origin = {80, 0}, .right = {2, 0}, .down = {0, 2}}, {20, 20});
    });
    // Counts blue pixels along the middle row; the next one must be pure white, so a mixed colour
    // at the edge fails.
    const auto frameWidth = [&](int left) {
        int x = left;
        while (bitmap.At(x, 20) == blue) ++x;
        EXPECT_EQ(bitmap.At(x, 20), white) << "a blurred edge at " << x;
        return x - left;
    };
    EXPECT_EQ(frameWidth(0), 8);
    EXPECT_EQ(frameWidth(40), 2);
    EXPECT_EQ(frameWidth(80), 4);
    EXPECT_EQ(Painter::DrawCalls(), 1); // small pictures share a sheet
}

TEST(Pictures, AreNotRedrawnWhileGrowing) {
    TextAssets::Add({{"resources/dot.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='8' height='8'/>"}});
    Card card;
    const Picture dot("dot");
    float size = 100;
    int drawnSize = 0;
    Painter::AddLayer(0, [&] {
        const Texture* texture = dot.At({size, size});
        drawnSize = texture != nullptr ? texture->Size().x : 0;
    });
    // Growing a little each frame would mean a new drawing every time, so the one of 100 is used
    // until the size rests.
    for (; size < 130; size += 0.5f) {
        Painter::DrawFrame(card);
        EXPECT_EQ(drawnSize, 100) << "at " << size;
    }
    for (int i = 0; i < 20; ++i) Painter::DrawFrame(card);
    EXPECT_EQ(drawnSize, 130) << "the picture should be sharp once it stops growing";
}

TEST(Pictures, UnusedOnesAreEvicted) {
    std::map<std::string, std::string> files;
    for (int i = 0; i < 8; ++i)
        files[fmt::format("resources/{}.svg", i)] =
            "<svg xmlns='http://www.w3.org/2000/svg' width='400' height='400'/>";
    TextAssets::Add(std::move(files));
    // The 10 extra pixels a side leave some space around each picture of 400.
    Sheets::SetMemoryLimit(4 * 410 * 410 * sizeof(Pixel)); // room for four pictures
    int shown = 0;
    bool isSeen = false;
    Painter::AddLayer(0, [&] {
        const Texture* texture = Picture(std::to_string(shown)).At({400, 400});
        isSeen = texture != nullptr;
        Painter::Triangles(texture, std::array<Vertex, 4>{}, rectangleIndices);
    });
    Card card;
    for (const int next : {0, 1, 2, 3, 4, 5, 6, 7, 0}) {
        shown = next;
        for (int frame = 0; frame < 3; ++frame) Painter::DrawFrame(card);
        EXPECT_TRUE(isSeen) << next;
    }
    std::string kept;
    for (int i = 0; i < 8; ++i)
        if (!PictureStore::Find(std::to_string(i)).drawn.empty()) kept += std::to_string(i);
    // After 0 to 7 the last four remain. Showing 0 again then pushes out 4, the one unused for
    // longest. The digits are in order of name, not of use.
    EXPECT_EQ(kept, "0567");
}

TEST(Pictures, CanBeFilledPartly) {
    TextAssets::Add({{"resources/dot.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='8' height='8'>"
                                           "<rect width='8' height='8' fill='#ffffff'/></svg>"}});
    struct Case {
        drawing::FillMethod method;
        float amount;
        bool reversed;
        const char* quarters; // upper left, upper right, lower left, lower right
    };
    using enum drawing::FillMethod;
    // The expected quarters show the directions: vertical filling rises from the bottom, and
    // radial filling starts at the top and runs clockwise, or the other way if reversed.
    const Case cases[] = {
        {Horizontal, 0.5f, false, "X X "}, {Horizontal, 0.5f, true, " X X"}, {Vertical, 0.5f, false, "  XX"},
        {Vertical, 0.5f, true, "XX  "},    {Radial, 0.25f, false, " X  "},   {Radial, 0.75f, false, " XXX"},
        {Radial, 0.25f, true, "X   "},     {Radial, 1, false, "XXXX"},       {Radial, 0, false, "    "},
    };
    // The layer reads the case through this pointer, so it must be set before each ReadPixels.
    const Case* current = nullptr;
    Window::SetSize({8, 8});
    Painter::AddLayer(0, [&] {
        drawing::Filled(Picture("dot"), {}, {8, 8}, current->method, current->amount, current->reversed);
    });
    for (const Case& each : cases) {
        current = &each;
        const Bitmap bitmap = Window::ReadPixels();
        std::string quarters;
        // These points keep clear of the middle lines, where neighbouring quarters meet.
        for (const glm::ivec2 place : {glm::ivec2(2, 1), {5, 1}, {2, 6}, {5, 6}})
            quarters += bitmap.At(place.x, place.y) == white ? 'X' : ' ';
        EXPECT_EQ(quarters, each.quarters) << int(each.method) << " " << each.amount << " " << each.reversed;
    }
    EXPECT_EQ(Picture("nothing").At({8, 8}), nullptr);
}

TEST(Frames, OnlyChangedPartsAreDrawn) {
    TextAssets::Add({{"resources/dot.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='8' height='8'>"
                                           "<circle cx='4' cy='4' r='4' fill='#ff8000'/></svg>"}});
    constexpr glm::ivec2 size(610, 900); // large enough to be drawn by several threads
    Window::SetSize(size);
    int step = 0;
    Painter::AddLayer(0, [&] {
        drawing::Stretched(Picture("dot"), {}, size, {{1, 1, 1, 0.5f}});
        const auto small = [](glm::vec2 place) { drawing::Stretched(Picture("dot"), {place}, {20, 20}); };
        const auto plain = [] { drawing::Plain({{105, 205}}, {20, 20}, {0, 0, 1, 1}); };
        // Step 1 repeats step 0, step 2 moves one dot, step 3 puts it back and changes the order,
        // step 4 leaves out the plain square, step 5 restores it under a clip and step 6 lifts the
        // clip.
        small({step == 2 ? 31.3f : 10, 10});
        if (step == 3) plain(); // the same triangles in another order
        small({100, 200});
        if (step != 3 && step != 4) plain();
        if (step == 5) Painter::PushClip({0, 0, 200, 110});
        drawing::Stretched(Picture("dot"), {{60, 100}, {0.8f, 0.6f}, {-0.6f, 0.8f}}, {20, 20});
    });
    FrameCells cells;
    Bitmap kept(size);
    for (; step < 7; ++step) {
        EXPECT_EQ(cells.Take(Painter::MakeFrame(size)), step != 1) << step;
        // Only the first frame may touch more than 20 cells; later steps change a small part of
        // the window.
        EXPECT_EQ(cells.Changed().size() > 20, step == 0) << step;
        MemoryTarget::Of(kept).Draw(cells);
        // Only changed cells were drawn into the kept bitmap, so a change that was overlooked
        // would show up as a difference from the full drawing.
        ASSERT_EQ(Difference(kept, Window::ReadPixels()), 0) << step;
    }
    cells.Forget();
    cells.Take(Painter::MakeFrame(size));
    // The layer draws the same as in step 6, but after Forget every cell counts as changed. 610 /
    // 32 and 900 / 32 round up to 20 columns and 29 rows.
    EXPECT_EQ(cells.Changed().size(), 20u * 29);
}

TEST(Frames, HiddenMovementChangesNothing) {
    // Solid except for a hole of one pixel.
    TextAssets::Add({{"resources/wall.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='128' height='128'>"
                                            "<path d='M0 0H128V128H0ZM80 80V81H81V80Z' fill='#0000ff'/></svg>"}});
    Window::SetSize({128, 128});
    glm::vec2 place(35);
    Painter::AddLayer(0, [&] {
        drawing::Plain({place}, {9, 9}, {1, 0, 0, 1});
        drawing::Stretched(Picture("wall"), {}, {128, 128});
    });
    FrameCells cells;
    cells.Take(Painter::MakeFrame({128, 128}));
    // Covers 45 to 54, which is still behind solid wall, so no visible pixel differs.
    place = glm::vec2(45);
    EXPECT_FALSE(cells.Take(Painter::MakeFrame({128, 128})));
    // Covers 76 to 85 and so shows through the hole at 80.
    place = glm::vec2(76);
    EXPECT_TRUE(cells.Take(Painter::MakeFrame({128, 128})));
    EXPECT_EQ(Window::ReadPixels().At(80, 80), red);
}

TEST(Painter, RectanglesMatchTrianglesOnAnyProcessor) {
    // A third of the noise is solid, a third is transparent and the rest is random, so that every shortcut is taken.
    Random random;
    random.Seed(7);
    const auto byte = [&] { return static_cast<std::uint8_t>(random.Range(0, 256)); };
    // Here white.a and red.g just stand for alpha 255 and 0: columns 0 to 69 are solid, 70 to 139
    // transparent and the rest random.
    Bitmap noise({210, 70});
    for (int y = 0; y < 70; ++y)
        for (int x = 0; x < 210; ++x)
            noise.At(x, y) = {byte(), byte(), byte(), x < 70 ? white.a : x < 140 ? red.g : byte()};
    const Texture texture = Sheets::Place(noise.WithPadding());

    std::array<Vertex, 4> corners;
    std::array<int, 6> indices;
    Blend blend{};
    Window::SetSize({203, 101});
    Painter::AddLayer(0, [&] {
        Painter::Clear({0.2f, 0.5f, 0.8f, 1});
        Painter::Triangles(&texture, corners, indices, blend);
    });
    // Put back in each trial instead of being set to true, since it may be false from the start.
    const bool drawsEightAtOnce = MemoryTarget::drawsEightAtOnce;
    const glm::vec2 scales[] = {{1, 1}, {1.01f, 0.99f}, {0.4f, 0.3f}, {3, 7}, {-1, 1}, {1, -1.3f}};
    // The 72 trials combine 6 scales, 3 tints, 2 blends and 2 offsets. Trial 43, for example,
    // takes scale 1, the opaque tint, normal blending and the offset of 0.3.
    for (int trial = 0; trial < 72; ++trial) {
        const glm::vec2 size = scales[trial % 6] * glm::vec2(210, 70), middle(random.Range(60, 140), 50);
        const Color tint = trial / 6 % 3 == 0 ? Color{} : Color{1, 0.5f, 0.2f, trial / 6 % 3 == 1 ? 1 : 0.6f};
        blend = trial / 18 % 2 ? Blend::Add : Blend::Normal;
        for (int i = 0; i < 4; ++i) {
            corners[i].uv = glm::vec2(i == 1 || i == 2, i >= 2);
            corners[i].position = middle + (corners[i].uv - 0.5f) * size + (trial < 36 ? 0 : 0.3f);
            corners[i].SetColor(tint);
        }
        indices = {0, 1, 2, 0, 2, 3};
        const Bitmap rectangle = Window::ReadPixels();
        // The same rectangle drawn the other way must match to the last bit, so that results don't
        // depend on the processor.
        MemoryTarget::drawsEightAtOnce = false;
        EXPECT_EQ(Difference(Window::ReadPixels(), rectangle), 0) << trial;
        // The same two triangles in another order take the general path, whose rounding may differ
        // slightly, hence the tolerance of 4.
        indices = {0, 1, 2, 2, 3, 0}; // not recognized as a rectangle
        const Bitmap triangles = Window::ReadPixels();
        EXPECT_LE(Difference(triangles, rectangle), 4) << trial;
        MemoryTarget::drawsEightAtOnce = drawsEightAtOnce;
        EXPECT_EQ(Difference(Window::ReadPixels(), triangles), 0) << trial;
    }
}

TEST(Pictures, LargeOnesStartWithSmallerVersion) {
    TextAssets::Add({{"resources/sky.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='8' height='8'/>"}});
    PictureStore::SetSizePolicy(PictureStore::SizePolicy::Background);
    float wanted = 500;
    int shown = 0;
    Painter::AddLayer(0, [&] {
        const Texture* texture = Picture("sky").At({wanted, wanted});
        shown = texture != nullptr ? texture->Size().x : 0;
    });
    // Waiting first finishes the drawing that the previous frame asked for, so a new size appears
    // one call after it was wanted.
    const auto next = [&] {
        PictureStore::WaitForBackground();
        Painter::MakeFrame({9, 9});
        return shown;
    };
    EXPECT_NEAR(next(), 200, 1);
    EXPECT_EQ(next(), 500);
    wanted = 1200;
    EXPECT_EQ(next(), 500);
    EXPECT_EQ(next(), 1200);
}

TEST(Pictures, AreDrawnInBackgroundDuringResize) {
    TextAssets::Add({{"resources/dot.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='8' height='8'/>"}});
    PictureStore::SetSizePolicy(PictureStore::SizePolicy::Background);
    const auto shownOn = [](int screen, float wanted) {
        PictureStore::WaitForBackground();
        Painter::MakeFrame({screen, screen});
        return Picture("dot").At({wanted, wanted})->Size().x;
    };
    EXPECT_EQ(shownOn(100, 20), 20);
    EXPECT_EQ(shownOn(100, 60), 60) << "a picture that pops up should be sharp at once";
    // Screen and picture grew threefold together, which counts as a resize, so the old drawing
    // serves until the new one is ready.
    EXPECT_EQ(shownOn(300, 180), 60);
    shownOn(300, 180); // starts to draw the larger picture
    EXPECT_EQ(shownOn(300, 180), 180);
}

TEST(Light, FallsFromUpperLeft) {
    const Bitmap flat =
        Bitmap::Decode("<svg xmlns='http://www.w3.org/2000/svg' width='100' height='100'>"
                       "<circle cx='50' cy='50' r='40' fill='#808080' stroke='#1d1033' stroke-width='8'/></svg>");
    Bitmap lit = flat;
    Light::Apply(lit, 1);
    // The fill starts at 128 everywhere. This point lies near the upper left edge and gets
    // lighter, the next one near the bottom and gets darker.
    EXPECT_GT(lit.At(29, 25).g, 140);
    EXPECT_LT(lit.At(45, 83).g, 116);
    EXPECT_EQ(lit.At(50, 50), flat.At(50, 50));
    // Lies 40 from the centre, in the middle of the outline, which must keep its colour.
    EXPECT_EQ(lit.At(50, 10), flat.At(50, 10));
    for (int x = 0; x < 100; ++x) ASSERT_EQ(lit.At(x, 30).a, flat.At(x, 30).a);
}
