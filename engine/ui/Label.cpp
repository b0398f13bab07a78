/*
 * Lays out and draws text, and keeps the results until something that shapes the lines changes.
 * Changes of the text or font go through `Changed`, which discards the cached block and lengths
 * and asks for a new arrangement. `Block` rebuilds the lines on demand for the current rectangle,
 * and drawing, `TextArea` and `LinkAt` all rely on it.
 */
#include "engine/ui/Label.h"

#include "engine/drawing/PictureDrawing.h"
#include "engine/text/Font.h"
#include "engine/text/Look.h"
#include "engine/text/Unicode.h"

namespace engine {

static const Registered<Label> registeredLabel;

void Label::Describe(Fields& f) {
    Graphic::Describe(f);
    const std::string before = style;
    f("style", style);
    if (f.Reading() && style != before) SetStyle(style); // the attributes read below override the style
    f("text", text)("markup", markup)("font", font)("fontSize", fontSize)("minFontSize", minFontSize);
    f("wrap", wrap)("align", align);
    f("lineSpacing", lineSpacing)("outline", outline)("outlineColor", outlineColor)("shadow", shadow);
    f("shadowColor", shadowColor)("icons", icons);
    if (f.Reading()) Changed();
}

void Label::OnFieldsChanged() {
    // A clip that fades a label writes its colour in every frame, but that doesn't move any letters.
    const std::array measures{fontSize, minFontSize, lineSpacing, align.share.x, markup ? 1.0f : 0.0f};
    // The exchange stores the new values while comparing, so a change is reported once. Vertical
    // alignment is missing because it moves the finished block without changing its lines.
    if (std::exchange(seenMeasures, measures) != measures) Changed();
}

void Label::Changed() {
    // `Block` limits its room to at least 0, so -1 never matches and forces a rebuild.
    blockRoom = wantedFor = glm::vec2(-1);
    WantedSizeChanged();
}

void Label::SetText(std::string newText) {
    // The same string still counts as new if it was plain before, because its tags now take
    // effect.
    if (markup && text == newText) return;
    markup = true;
    text = std::move(newText);
    Changed();
}
void Label::SetPlainText(std::string newText) {
    if (!markup && text == newText) return;
    markup = false;
    text = std::move(newText);
    Changed();
}

void Label::SetStyle(const std::string& name) {
    const TextStyle& found = Look::Style(name);
    style = name;
    font = found.font;
    fontSize = found.size;
    wrap = found.wrap;
    Changed();
}
void Label::SetFont(const std::string& name) {
    font = name;
    Changed();
}
void Label::SetFontSize(float units) {
    if (fontSize == units) return;
    fontSize = units;
    Changed();
}
void Label::SetOutline(float width, const Color& newColor) {
    outline = width;
    outlineColor = newColor;
}

TextFormat Label::Format(glm::vec2 room) const {
    // Text may shrink to 70% of its size, but not below the smallest text, unless it is smaller
    // anyway. If the smallest text is 30, size 38 may shrink to 30, while size 20 stays at 20.
    const float readable = std::min(fontSize, std::max(fontSize * 0.7f, Look::SmallestText()));
    TextFormat format{font, fontSize, minFontSize > 0 ? minFontSize : readable, room, wrap};
    format.align = align.share.x;
    format.lineSpacing = lineSpacing;
    return format;
}

void Label::FollowLanguage() const {
    if (language == Font::LanguageVersion()) return;
    language = Font::LanguageVersion();
    blockRoom = wantedFor = glm::vec2(-1);
}

const TextBlock& Label::Block() const {
    FollowLanguage();
    const glm::vec2 room = glm::max(Rect().Size(), glm::vec2(0));
    if (room == blockRoom) return block;
    block = TextBlock(Markup::Read(text, markup), Format(room));
    blockRoom = room;
    // What the run kept for the previous block no longer fits.
    run.Forget();
    return block;
}

LayoutSize Label::WantedSize(int axis) const {
    if (text.empty()) return {};
    FollowLanguage();
    // The width is measured in unlimited room, so the text isn't wrapped to fit. The height
    // depends on the actual width, and is measured again when that changes.
    glm::vec2 room(std::numeric_limits<float>::infinity());
    if (axis == 1) room.x = Rect().Width(); // the width is final by now
    if (wantedFor[axis] == room.x) return {0, wanted[axis], 0};
    TextFormat format = Format(room);
    // The text may grow downward instead of shrinking.
    if (axis == 1 && wrap == TextWrap::Words) format.minSize = fontSize;
    // Rounded up, so that a layout which grants this length doesn't give slightly less than the
    // text needs.
    wanted[axis] = std::ceil(TextBlock(Markup::Read(text, markup), format).Size()[axis]);
    wantedFor[axis] = room.x;
    return {0, wanted[axis], 0};
}

engine::Rect Label::TextArea() const {
    const engine::Rect own = Rect().LocalRect();
    const float height = Block().Size().y, spare = own.Size().y - height;
    // A share of 1 puts the lines at the top, 0 at the bottom. Text that is too high makes `spare`
    // negative and sticks out.
    const float top = own.max.y - spare * (1 - align.share.y);
    return {{own.min.x, top - height}, {own.max.x, top}};
}

std::string Label::VisibleText() const { return unicode::Encode(Markup::Read(text, markup).letters); }

std::string Label::LinkAt(glm::vec2 screen) const {
    const engine::Rect area = TextArea();
    const glm::vec2 local = Rect().ScreenToLocal(screen);
    // The block counts y downward from its upper edge, the label upward.
    const int link = Block().LinkAt({local.x - area.min.x, area.max.y - local.y});
    return link >= 0 ? Block().Source().links[link] : std::string();
}

void Label::Draw(const Placement& placement, glm::vec2 size, const Color& tint) {
    if (text.empty()) return;
    Placement lines = placement;
    // The same offset as in `TextArea`, measured downward. The call also updates `block`, which
    // the next line uses directly.
    lines.origin = placement.At({0, (size.y - Block().Size().y) * (1 - align.share.y)});
    run.Draw(block, {tint, outlineColor, outline, shadowColor, shadow}, lines, &icons);
}

} // namespace engine
