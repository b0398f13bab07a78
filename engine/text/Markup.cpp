/*
 * Turns a text with tags into plain letters and runs of equal style. `Read` cuts the text at each
 * `<`: what lies between goes to `AddText` in the current `style`, and what could be a tag goes to
 * `TakeTag`, which changes `style` and the list of open tags. `Add` appends letters and runs
 * together, so the runs cover all letters in order and without gaps. `Escape` marks brackets so
 * that `Read` turns them back into a plain `<`.
 */
#include "engine/text/Markup.h"

#include "engine/core/Text.h"
#include "engine/text/Look.h"
#include "engine/text/Unicode.h"

namespace engine {
namespace {

// Replaces "<" in escaped texts. It contains a character that text fields don't accept.
constexpr std::string_view plainBracket = "<\x1b";

struct Tag {
    std::string name, value;
};

/// Reads the tags of one text. The open tags determine the style of the letters after them.
class Reader {
public:
    Markup result;

    void Read(std::string_view text) {
        while (!text.empty()) {
            const std::size_t open = text.find('<');
            AddText(text.substr(0, open));
            if (open == std::string_view::npos) return;
            text.remove_prefix(open);
            // Tested before looking for a tag. An escaped `<b>` arrives as `<`, the marker and
            // `b>`: the first two become a single `<`, and `b>` follows as ordinary text.
            if (text.starts_with(plainBracket)) {
                AddText("<");
                text.remove_prefix(plainBracket.size());
                continue;
            }
            const std::size_t close = text.find('>');
            if (close != std::string_view::npos && TakeTag(text.substr(1, close - 1))) {
                text.remove_prefix(close + 1);
            } else {
                // Only the bracket is shown, and the search resumes right after it. In `a < b
                // <b>c`, the first try sees the name `b <b` and fails, but the real `<b>` is still
                // found.
                AddText(text.substr(0, 1));
                text.remove_prefix(1);
            }
        }
    }

    void AddText(std::string_view text) { Add(unicode::Decode(text), style); }

private:
    void Add(std::u32string_view letters, const LetterStyle& look) {
        if (letters.empty()) return;
        const int begin = static_cast<int>(result.letters.size());
        result.letters += letters;
        const int end = static_cast<int>(result.letters.size());
        // Text in an unchanged style extends the last run, so `a<b></b>b` gives one run from 0 to
        // 2. Each sprite starts a run of its own.
        if (!result.runs.empty() && result.runs.back().style == look && look.sprite < 0) result.runs.back().end = end;
        else result.runs.push_back({begin, end, look});
    }

    /// Returns false if this isn't a tag.
    bool TakeTag(std::string_view written) {
        const bool closes = written.starts_with('/');
        if (closes) written.remove_prefix(1);
        const std::size_t equals = written.find('=');
        Tag tag{text::Lower(text::Trim(written.substr(0, equals))), {}};
        if (equals != std::string_view::npos) {
            std::string_view value = text::Trim(written.substr(equals + 1));
            if (value.size() >= 2 && (value[0] == '"' || value[0] == '\'') && value.back() == value[0])
                value = value.substr(1, value.size() - 2);
            tag.value = value;
        }
        if (closes) {
            for (std::size_t i = open.size(); i-- > 0;)
                if (open[i].name == tag.name) {
                    open.erase(open.begin() + static_cast<std::ptrdiff_t>(i));
                    // Resetting one field wouldn't bring back what an outer tag had set, so the
                    // style is rebuilt from the tags still open. After
                    // `<size=40>a<size=60>b</size>c`, c has size 40 again. Tags may also close out
                    // of order.
                    style = {};
                    for (const Tag& each : open) Apply(each);
                    return true;
                }
            return false;
        }
        if (tag.name == "br") {
            AddText("\n");
            return true;
        }
        try {
            if (tag.name == "sprite") {
                LetterStyle look = style;
                look.sprite = static_cast<int>(text::ParseInt(tag.value));
                Add(std::u32string(1, Markup::spriteLetter), look);
                return true;
            }
            if (!Apply(tag)) return false;
        } catch (const std::exception&) {
            return false; // invalid value: show the tag as text
        }
        open.push_back(std::move(tag));
        return true;
    }

    // Returns false for an unknown name or a size out of range, and leaves exceptions to
    // `TakeTag`. Values are read before `style` changes, so a refused tag leaves no trace in it.
    bool Apply(const Tag& tag) {
        if (tag.name == "b") style.bold = true;
        else if (tag.name == "i") style.italic = true;
        else if (tag.name == "s") style.struck = true;
        else if (tag.name == "style") style.color = Look::InlineStyle(tag.value);
        else if (tag.name == "nobr") style.unbroken = true;
        else if (tag.name == "font") style.font = tag.value;
        else if (tag.name == "color") {
            Color color;
            color.FromText(tag.value);
            style.color = color;
        } else if (tag.name == "size") {
            // Size and share are stored apart: `<size=40><size=80%>` sets `size` to 40 and `scale`
            // to 0.8, which `TextBlock` multiplies to 32. In the subtraction below, `share` counts
            // as 1 and drops the `%`.
            const bool share = tag.value.ends_with('%');
            const double number = text::ParseDouble(std::string_view(tag.value).substr(0, tag.value.size() - share));
            if (!(number > 0 && number < 1000)) return false;
            if (share) style.scale = static_cast<float>(number / 100);
            else style.size = static_cast<float>(number);
        } else if (tag.name == "link") {
            result.links.push_back(tag.value);
            style.link = static_cast<int>(result.links.size()) - 1;
        } else {
            return false;
        }
        return true;
    }

    std::vector<Tag> open;
    LetterStyle style;
};

} // namespace

Markup Markup::Read(std::string_view text, bool tags) {
    Reader reader;
    if (tags) reader.Read(text);
    else reader.AddText(text);
    return std::move(reader.result);
}

std::string Markup::Escape(std::string text) { return text::Replace(std::move(text), "<", plainBracket); }

} // namespace engine
