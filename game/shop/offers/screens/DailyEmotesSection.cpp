#include "engine/scene/Layout.h"
#include "game/cosmetics/CosmeticReports.h"
#include "game/cosmetics/CosmeticResources.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/shop/offers/DailyEmotes.h"
#include "game/shop/shelves/screens/ConfirmWindow.h"
#include "game/shop/shelves/screens/ShopOffer.h"
#include "game/ui/cards/Emote.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/shell/StandardUIController.h"
#include "game/ui/widgets/CountdownLabel.h"
#include "game/ui/widgets/PriceButton.h"

/// Plays an emote as it would look in a match, and sells it.
class PurchaseEmoteWindow : public ConfirmWindow {
public:
    void Initialize(const EmoteCosmetic& offered) {
        emote = offered;
        Show({"txtNamedEmote", {emote.GetCosmeticName()}}, "txtTapToPlayEmote", Price::Gems(DailyEmotes::EmotePrice));
        Stage().Picture("Still", emote.picture);
        Stage().Get<Emote>("Bubble").OnEmoteFinishedPlaying.Subscribe(this,
                                                                      [this] { Stage()["Still"].SetActive(true); });
        Play();
    }

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f.Method("Play", this, &PurchaseEmoteWindow::Play);
    }

private:
    Parts Stage() const { return Parts(Parts(*object)["Frame/Content/Stage"]); }
    void Play() {
        Stage()["Still"].SetActive(false);
        Stage().Get<Emote>("Bubble").ShowEmote(emote);
    }
    void Purchase() override { DailyEmotes::Purchase(emote.id); }
    void OnShort() override { Report::EmoteUnaffordable(DailyEmotes::EmotePrice, emote.id); }

    EmoteCosmetic emote;
};

class PurchaseEmoteButton : public ShopOffer {
public:
    void SetEmote(const EmoteCosmetic& offered) {
        emote = offered;
        UserData::OnEmoteChange.Subscribe(this, &PurchaseEmoteButton::UpdateDisplay);
        UpdateDisplay();
    }

    void ShopItemClickEvent() override {
        if (auto* window = ConfirmWindow::Open<PurchaseEmoteWindow>("shop/EmoteWindow")) window->Initialize(emote);
    }

private:
    void UpdateDisplay() {
        PriceTag().Show(Price::Gems(DailyEmotes::EmotePrice));
        ShowCard({.title = LocText::Final(emote.GetCosmeticName()), .picture = emote.picture},
                 DailyEmotes::IsOwned(emote.id) ? "txtPurchased" : "");
    }

    EmoteCosmetic emote;
};

/// Shows today's emotes on the shop's page.
class DailyEmotesSection : public engine::Component {
public:
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("emoteContainer", emoteContainer)("nextCycleText", nextCycleText);
    }

    void OnStart() override {
        if (!UserData::Available() || !StandardUIController::Available() || !ArenaCatalog::Current().showEmotes)
            return object->SetActive(false);
        DailyEmotes::OnChanged.Subscribe(this, &DailyEmotesSection::Fill);
        StandardUIController::Instance()->OnPageChanged.Subscribe(this,
                                                                  [](StandardMenuPage) { DailyEmotes::RenewIfDue(); });
        nextCycleText->onEnded.Subscribe(this, [this] { CallLater(1, &DailyEmotes::RenewIfDue); });
        DailyEmotes::Load();
    }

private:
    void Fill() {
        while (!emoteContainer->Children().empty()) engine::Destroy(emoteContainer->Child(0));
        for (const int id : DailyEmotes::CurrentEmotes()) {
            const EmoteCosmetic* emote = CosmeticResources::GetEmote(id);
            if (emote == nullptr) continue;
            engine::SceneObject* button =
                engine::Instantiate(engine::Layout::Template("shop/EmoteOffer"), emoteContainer.Get());
            button->name = fmt::format("Emote{}", button->SiblingIndex());
            button->GetComponent<PurchaseEmoteButton>()->SetEmote(*emote);
        }
        object->SetActive(!emoteContainer->Children().empty());
        nextCycleText->CountTo(DailyEmotes::CycleEnd());
    }

    engine::Ref<engine::SceneObject> emoteContainer;
    engine::Ref<CountdownLabel> nextCycleText;
};

static const engine::Registered<DailyEmotesSection> registeredDailyEmotesSection;
static const engine::Registered<PurchaseEmoteButton> registeredPurchaseEmoteButton;
static const engine::Registered<PurchaseEmoteWindow> registeredPurchaseEmoteWindow;
