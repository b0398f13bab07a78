#include "game/progression/chests/screens/home/DailyChestProgressItem.h"

#include "engine/ui/Image.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/chests/Chests.h"
#include "game/progression/chests/screens/MiniChestWindow.h"

static const engine::Registered<DailyChestProgressItem> registeredDailyChestProgressItem;

void DailyChestProgressItem::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("claimedVisuals", claimedVisuals)("unclaimedVisuals", unclaimedVisuals)("nextMark", nextMark);
    f.Method("ShowContents", this, &DailyChestProgressItem::ShowContents);
}

void DailyChestProgressItem::SetClaimed() {
    claimedVisuals->SetActive(true);
    unclaimedVisuals->object->SetActive(false);
    nextMark->SetActive(false);
}

void DailyChestProgressItem::SetComing(Chests::ChestType type, bool isNext) {
    coming = type;
    claimedVisuals->SetActive(false);
    unclaimedVisuals->object->SetActive(true);
    unclaimedVisuals->SetPicture(Chests::GetChestSprite(type));
    nextMark->SetActive(isNext);
}

void DailyChestProgressItem::ShowContents() {
    if (const ChestInfo* chest = Chests::GetChestInfo(coming, UserData::Instance()->Arena()))
        MiniChestWindow::Show(*chest, *object);
}
