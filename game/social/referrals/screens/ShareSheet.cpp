#include "game/social/referrals/screens/ShareSheet.h"

#include "engine/window/Window.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/shell/StandardUIController.h"

#include <cstdlib>

static const engine::Registered<ShareSheet> registeredShareSheet;

/// Splits the text into short lines, because a link has no spaces where a label could break it.
static std::string InShortLines(std::string_view text) {
    constexpr std::size_t longestLine = 44;
    std::string lines;
    for (std::size_t at = 0; at < text.size(); at += longestLine) lines.append(text.substr(at, longestLine)) += '\n';
    return lines;
}

void ShareSheet::Describe(engine::Fields& f) {
    Component::Describe(f);
    f.Method("Copy", this, &ShareSheet::Copy);
}

void ShareSheet::Share(const std::string& link, std::function<void(Result)> done) {
    auto* sheet = StandardUIController::Instance()->OpenWindow("social/ShareSheet")->GetComponent<ShareSheet>();
    sheet->link = link;
    sheet->done = std::move(done);

    // A link never changes the server, so the friend also needs the server's address.
    const char* server = std::getenv("KORVANE_SERVER");
    const std::string setting = server != nullptr && *server != '\0' ? fmt::format("KORVANE_SERVER='{}'", server) : "";
    const Parts parts(*sheet->object, "Frame/Content");
    parts.Get<LocalizedTMPro>("Link/Text").SetPlainText(InShortLines(link));
    parts.Get<LocalizedTMPro>("Command/Text").SetPlainText(InShortLines(setting) + "./play 'LINK'");
}

void ShareSheet::Copy() {
    engine::Window::SetClipboard(link);
    result = engine::Window::Clipboard() == link ? Result::Shared : Result::Undetermined;
    GetComponent<NbWindow>()->CloseWindow();
}

void ShareSheet::OnDestroy() {
    if (done) done(result);
}
