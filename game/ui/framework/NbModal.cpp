#include "game/ui/framework/NbModal.h"

#include "game/ui/framework/MenuInputManager.h"

static const engine::Registered<NbModal> registeredNbModal;

NbModal* NbModal::Top() { return openModals.empty() ? nullptr : openModals.back(); }

bool NbModal::ClosePress() const { return IsTopModal() && MenuInputManager::BackPress(); }

void NbModal::BringToFront() {
    object->SetSiblingIndex(static_cast<int>(object->Parent()->Children().size()) - 1);
    if (std::erase(openModals, this) > 0) openModals.push_back(this);
}

void NbModal::AddToOpenModals() {
    if (std::find(openModals.begin(), openModals.end(), this) == openModals.end()) openModals.push_back(this);
}

void NbModal::RemoveFromOpenModals() {
    if (std::erase(openModals, this) > 0) lastClosedTime = engine::Time::Real();
}
