#include "game/ui/elements/TMProLinkHandler.h"

#include "engine/ui/Label.h"
#include "services/links/Links.h"

static const engine::Registered<TMProLinkHandler> registeredTMProLinkHandler;

void TMProLinkHandler::OnPointerClick(engine::PointerEvent& event) {
    const std::string link = GetComponent<engine::Label>()->LinkAt(event.position);
    if (!link.empty()) services::Links::OpenFromText(link);
}
