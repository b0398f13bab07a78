#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"

/// A day in the calendar's grid.
class CellView : public engine::Component {
public:
    /// Clears the cell: no date, no marks, and it can't be tapped.
    void HideComponents();
    /// If `bgImage` is empty, the cell has no background.
    void SetDate(int date, const engine::Picture& bgImage);
    int GetDate() const { return dateNumb; } ///< -1 if the cell is empty.
    void SetBackground(const engine::Picture& picture);
    /// Shows a picture instead of the number.
    void UpdateSprite(const engine::Picture& sprite);
    void MarkCompleted(bool isCompleted);
    void ShowHalo(bool visible) { haloObj->SetActive(visible); }
    void SetActiveCell(bool isActive);
    bool IsActiveCell() const { return isActiveCell; }
    void UpdateColors(const engine::Color& active, const engine::Color& inactive);

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<engine::Label> dateText;
    engine::Ref<engine::Image> background;
    engine::Ref<engine::SceneObject> haloObj, completedObj;
    engine::Color colorDayShow, colorDayHide{0, 0, 0, 1};
    int dateNumb = -1;
    bool isActiveCell = false;
};
