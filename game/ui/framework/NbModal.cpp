#include "game/ui/framework/NbModal.h"

#include "engine/ui/Canvas.h"
#include "game/ui/framework/MenuInputManager.h"

static const engine::Registered<NbModal> registeredNbModal;

namespace {

int CanvasOrderOf(const engine::SceneObject& object) {
    for (const engine::SceneObject* at = &object; at != nullptr; at = at->Parent())
        if (const auto* canvas = at->GetComponent<engine::Canvas>(); canvas && (canvas->ownOrder || canvas->IsRoot()))
            return canvas->order;
    return 0;
}

/// Compares the order of the canvases first, then the positions in the tree.
bool IsDrawnBefore(const engine::SceneObject& one, const engine::SceneObject& other) {
    if (CanvasOrderOf(one) != CanvasOrderOf(other)) return CanvasOrderOf(one) < CanvasOrderOf(other);
    if (other.IsBelow(one) || one.IsBelow(other)) return other.IsBelow(one) && &one != &other;
    const engine::SceneObject *own = &one, *others = &other;
    while (own->Parent() != nullptr && !other.IsBelow(*own->Parent())) own = own->Parent();
    if (own->Parent() == nullptr) return false; // for two root canvases, the later one in `openModals` is on top
    while (others->Parent() != own->Parent()) others = others->Parent();
    return own->SiblingIndex() < others->SiblingIndex();
}

} // namespace

NbModal* NbModal::Top() {
    NbModal* top = nullptr;
    for (NbModal* modal : openModals)
        if (top == nullptr || !IsDrawnBefore(*modal->object, *top->object)) top = modal;
    return top;
}

bool NbModal::ClosePress() const { return IsTopModal() && MenuInputManager::BackPress(); }

void NbModal::NoteUncovering() { lastUncoverTime = engine::Time::Real(); }

void NbModal::BringToFront() {
    object->SetSiblingIndex(static_cast<int>(object->Parent()->Children().size()) - 1);
    if (std::erase(openModals, this) > 0) openModals.push_back(this);
}

void NbModal::AddToOpenModals() {
    if (std::ranges::count(openModals, this) > 0) return;
    openedAt = engine::Time::Real();
    // A window that was hidden instead of destroyed when it closed may have newer siblings by now.
    const auto isInTheWay = [this](const NbModal* other) {
        return object->Parent() != nullptr && other->object->Parent() == object->Parent() &&
               other->object->SiblingIndex() > object->SiblingIndex();
    };
    if (std::ranges::any_of(openModals, isInTheWay)) BringToFront();
    openModals.push_back(this);
}

void NbModal::RemoveFromOpenModals() {
    const bool uncovers = !openModals.empty() && openModals.back() == this;
    if (std::erase(openModals, this) == 0) return;
    lastClosedTime = engine::Time::Real();
    if (uncovers) lastUncoverTime = lastClosedTime;
}
