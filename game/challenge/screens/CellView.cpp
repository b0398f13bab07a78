/*
 * Draws one day of the grid and keeps its number and whether it can be chosen. The number and the
 * completed mark exclude each other in `MarkCompleted`, while `UpdateSprite` hides the number and
 * puts a picture in the background. `HideComponents` undoes the marks, so a reused cell must be
 * cleared before `SetDate`.
 */
#include "game/challenge/screens/CellView.h"

static const engine::Registered<CellView> registeredCellView;

void CellView::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("dateText", dateText)("background", background)("haloObj", haloObj)("completedObj", completedObj);
    f("colorDayShow", colorDayShow)("colorDayHide", colorDayHide);
}

void CellView::HideComponents() {
    dateNumb = -1;
    dateText->SetText("");
    // Also shows the number's label again, which `UpdateSprite` may have hidden.
    MarkCompleted(false);
    ShowHalo(false);
    SetActiveCell(false);
}

void CellView::SetDate(int date, const engine::Picture& bgImage) {
    dateNumb = date;
    dateText->SetText(std::to_string(date));
    SetBackground(bgImage);
}

void CellView::SetBackground(const engine::Picture& picture) {
    background->SetEnabled(!picture.Name().empty());
    background->SetPicture(picture);
}

void CellView::UpdateSprite(const engine::Picture& sprite) {
    dateText->object->SetActive(false);
    SetBackground(sprite);
}

void CellView::MarkCompleted(bool isCompleted) {
    completedObj->SetActive(isCompleted);
    dateText->object->SetActive(!isCompleted);
}

void CellView::SetActiveCell(bool isActive) {
    isActiveCell = isActive;
    GetComponent<engine::Button>()->SetInteractable(isActive);
    dateText->color = isActive ? colorDayShow : colorDayHide;
}

void CellView::UpdateColors(const engine::Color& active, const engine::Color& inactive) {
    colorDayShow = active;
    colorDayHide = inactive;
    // Applies the new colours at once, without changing whether the cell is active.
    SetActiveCell(isActiveCell);
}
