#include "game/core/NbGameManager.h"
#include "game/core/time/Calendar.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/FlagFields.h"
#include "game/progression/chests/FreeChests.h"
#include "game/shop/offers/VipSectionHelper.h"
#include "game/shop/purchases/Purchaser.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/shell/StandardUIController.h"

/// Shows how long a pass from an older version lasts, or sells this season's pass. Only shown if `vipEnabled` is on.
class VipSection : public engine::Component {
public:
    std::string productId;

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("productId", productId);
        f.Method("VIPInactiveInfo", this, &VipSection::VIPInactiveInfo);
        f.Method("VIPActiveInfo", this, &VipSection::VIPActiveInfo);
    }

    void OnEnable() override { StartRoutine(Run()); }

private:
    engine::Routine Run() {
        co_await engine::NextFrame(); // by then the menu is complete
        if (!NbGameManager::vipEnabled || !UserData::Available()) {
            object->SetActive(false);
            co_return;
        }
        currentVipInfo = VipSectionHelper::LoadVipInfo();
        for (SetVipSection(); currentVipInfo; SetVipSection()) {
            co_await engine::RealSeconds(1);
            if (Calendar::SecondsUntil(currentVipInfo->endTime) < 0) currentVipInfo.reset();
        }
    }

    void SetVipSection() {
        const Parts parts(*object);
        FreeChests::isVip = currentVipInfo.has_value();
        parts["Inactive"].SetActive(!currentVipInfo);
        parts["Active"].SetActive(currentVipInfo.has_value());
        if (currentVipInfo) parts.Text("Active/Text", Remaining("txtVipRemaining"));
        else if (!UserData::Instance()->IsBattlePassUnlocked())
            PlayerPrefsHandler::MaxCoopMode.Set(FlagFields::coopPlays);
    }

    LocText Remaining(const char* tag) const {
        const auto hours = static_cast<int>(Calendar::SecondsUntil(currentVipInfo->endTime) / 3600);
        return {tag, {std::to_string(hours / 24), std::to_string(hours % 24)}};
    }

    static std::vector<GenericPopupMessage> Description() {
        return {{"txtVipRowPass", engine::Picture("Icons/battle_pass")},
                {"txtVipRowChests", engine::Picture("Icons/gift")},
                {"txtVipRowCoop", engine::Picture("Icons/friends")}};
    }

    void VIPInactiveInfo() {
        StandardUIController::ShowGenericPopup({.title = "txtVipDetails",
                                                .messages = Description(),
                                                .okText = LocText::Final(Purchaser::GetPrice(productId)),
                                                .cancelText = "txtVipNotNow",
                                                .onOk =
                                                    [id = productId] {
                                                        if (NbGameManager::ConnectionCheck())
                                                            Purchaser::BuyProductID(id, "package_shop");
                                                    },
                                                .titleColour = TitleColours::Yellow,
                                                .okInteractable = !UserData::Instance()->IsBattlePassUnlocked()});
    }

    void VIPActiveInfo() {
        std::vector<GenericPopupMessage> rows = Description();
        rows.front().text = Remaining("txtVipRemainingOnPass");
        StandardUIController::ShowGenericPopup(
            {.title = "txtVipActive", .messages = rows, .okText = "txtGotItBtn", .titleColour = TitleColours::Yellow});
    }

    std::optional<VipInfo> currentVipInfo;
};

static const engine::Registered<VipSection> registeredVipSection;
