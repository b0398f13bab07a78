#include "game/ui/kit/KitPage.h"

#include "game/ui/badges/NotifiableBase.h"
#include "game/ui/coach/PointingHand.h"
#include "game/ui/coach/Spotlight.h"
#include "game/ui/kit/ClaimMarks.h"
#include "game/ui/kit/ListState.h"
#include "game/ui/kit/OfferCard.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/kit/PlayerRow.h"
#include "game/ui/kit/RewardTrack.h"
#include "game/ui/kit/TaskRow.h"

static const engine::Registered<KitPage> registeredKitPage;

namespace {

LocText Sample(std::string text) { return LocText::Final(std::move(text)); }

void AddSampleTile(engine::SceneObject& parent, ClaimState state, bool isPremium) {
    engine::SceneObject& tile = *engine::Instantiate(engine::Layout::Template("rewards/RewardTile"), &parent);
    Parts(tile).Picture("Picture", engine::Picture(isPremium ? "Icons/Piles/gems" : "Icons/Piles/coins"));
    Parts(tile).Text("Name", Sample(std::string(engine::NameOf(state))));
    tile.GetComponent<ClaimMarks>()->SetPremium(isPremium);
    tile.GetComponent<ClaimMarks>()->Show(state);
}

} // namespace

void KitPage::Describe(engine::Fields& f) {
    Component::Describe(f);
    f.Method("Coach", this, &KitPage::Coach);
}

engine::SceneObject& KitPage::Add(const char* layout, const char* place) const {
    return *engine::Instantiate(engine::Layout::Template(layout), &Parts(*object->Find("Frame/Content"))[place]);
}

void KitPage::OnStart() {
    using enum ClaimState;
    const Parts content(*object->Find("Frame/Content"));
    for (const bool isPremium : {false, true})
        for (const ClaimState state : {Claimed, Claimable, Next, Ahead, Locked})
            AddSampleTile(content["Pieces/Content/Tiles"], state, isPremium);
    content.Bar("Pieces/Content/Home/Banner/Bar", 2, 3);
    NotifiableBase::ShowBadge(content["Tabs/RowsTab/Badge"], BadgeKind::Claim, 2);
    NotifiableBase::ShowBadge(content["Tabs/TracksTab/Badge"], BadgeKind::News, 1);
    FillOffers();
    FillRows();
    FillTrack("Frame/Content/Tracks/OneLane", 1);
    FillTrack("Frame/Content/Tracks/TwoLanes", 2);
    FillFaces();
}

void KitPage::FillOffers() const {
    using engine::Picture;
    const OfferCard::Offer offers[] = {
        {Sample("Plain"), Picture("Icons/Piles/coins"), Sample("1000")},
        {Sample("Featured"), Picture("Icons/Chests/king_closed"), Sample("3"), Sample("x2"), true},
        {.title = Sample("Sold out"), .picture = Picture("Icons/Piles/gems"), .isSoldOut = true}};
    for (const OfferCard::Offer& offer : offers)
        Add("ui/OfferCard", "Pieces/Content/Offers").GetComponent<OfferCard>()->Show(offer);
}

void KitPage::FillRows() const {
    using enum TaskRow::State;
    const LocText pay = Sample("2 <sprite=13> 150 <sprite=1>");
    const TaskRow::Task tasks[] = {{engine::Picture("Icons/battle"),
                                    Sample("Open, with an action and a title of two lines"), 2, 5, pay, Open, true},
                                   {engine::Picture("Icons/merge"), Sample("Done"), 5, 5, pay, Done},
                                   {engine::Picture("Icons/creep"), Sample("Collected"), 5, 5, pay, Collected},
                                   {engine::Picture("Icons/boss"), Sample("Locked"), 0, 5, pay, Locked}};
    for (const TaskRow::Task& task : tasks) Add("ui/TaskRow", "Rows/Content").GetComponent<TaskRow>()->Show(task);
    Parts(*object->Find("Frame/Content/Rows/Content")->Child(0)).Text("Side/Action/Label", Sample("Swap"));

    const PlayerRow::Player players[] = {
        {.name = "First, with the pass", .avatar = 3, .rank = 1, .score = 5230, .isVip = true},
        {.name = "Yourself", .avatar = 1, .rank = 128, .detail = Sample("Arena 4"), .score = 1200, .isSelf = true},
        {.name = "Online", .avatar = 6, .detail = Sample("In a duel"), .isOnline = true},
        {.name = "Away", .avatar = 9, .score = 40, .isOnline = false}};
    for (const PlayerRow::Player& player : players)
        Add("ui/PlayerRow", "Rows/Content").GetComponent<PlayerRow>()->Show(player);
}

void KitPage::FillTrack(const char* name, int lanes) const {
    using enum ClaimState;
    RewardTrack& track = Parts(*object).Get<RewardTrack>(name);
    for (const ClaimState state : {Claimed, Claimable, Next, Ahead, Ahead, Ahead}) {
        const int value = 10 * (track.StepCount() + 1);
        const int step = track.AddStep(static_cast<float>(value), Sample(std::to_string(value)));
        AddSampleTile(track.Lane(step, 0), state, false);
        if (lanes == 2) AddSampleTile(track.Lane(step, 1), Locked, true);
        else Parts(track.Row(step)).Text("Title", Sample("A reward"));
    }
    track.SetProgress(24);
}

void KitPage::FillFaces() const {
    for (const Face face : {Face::Guide, Face::GuideCheering, Face::Merchant, Face::Herald})
        Add("ui/SpeechBubble", "Faces/Content")
            .GetComponent<SpeechBubble>()
            ->Say(Sample(fmt::format("This is Face::{}. Two lines read best.", engine::NameOf(face))), face,
                  face == Face::Guide);
    const auto addState = [this]() -> ListState& {
        return *Add("ui/ListState", "Faces/Content").GetComponent<ListState>();
    };
    addState().ShowEmpty(Sample("An empty list says what would fill it."));
    addState().ShowLoading();
    addState().ShowOffline();
}

void KitPage::Coach() {
    const Parts parts(*object);
    auto& spotlight = parts.Get<Spotlight>("Spotlight");
    auto& hand = parts.Get<PointingHand>("Hand");
    auto& bubble = parts.Get<SpeechBubble>("Bubble");
    engine::SceneObject& button = parts["Frame/Footer/Coach"];
    lesson = (lesson + 1) % 3;
    if (lesson == 0) {
        spotlight.Hide();
        hand.Hide();
        bubble.Hide();
        return;
    }
    spotlight.Show(button);
    bubble.Say(Sample(lesson == 1 ? "Tap here!" : "And this is a drag."));
    bubble.KeepClearOf(button);
    if (lesson == 1) hand.PointAt(button);
    else hand.Drag(parts["Frame/Head/Title"], button);
}
