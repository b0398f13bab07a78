/*
 * Connects the invitation tab to links and referrals. Its counts are redrawn when the tab is
 * enabled, when friends change and after a claim. Naming a referrer passes through several steps:
 * OnSetReferrerClicked checks that the player may do so and opens a popup, SetTypedReferrer reads
 * the name and looks it up, and AskAsReferrer sends a friend request and stores the profile that
 * comes with the answer. These later steps are free functions that don't use the component, so
 * they don't depend on the tab staying open.
 */
#include "game/social/referrals/screens/FriendShareButtons.h"

#include "game/core/NbGameManager.h"
#include "game/persistence/record/UserData.h"
#include "game/social/names/NameChoice.h"
#include "game/social/referrals/DynamicLinks.h"
#include "game/social/referrals/Referrals.h"
#include "game/social/referrals/screens/ShareSheet.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/localization/TextStyles.h"
#include "game/ui/notices/Ticker.h"
#include "game/ui/notices/ToasterManager.h"
#include "game/ui/shell/StandardUIController.h"
#include "services/signin/SignIn.h"

namespace {

const engine::Registered<FriendShareButtons> registeredFriendShareButtons;

void TellAboutReferrals(const LocText& title, const LocText& message) {
    StandardUIController::ShowGenericPopup(
        {.title = title, .messages = {{message}}, .okText = "txtGotIt", .titleColour = TitleColours::Green});
}

void RefuseReferrer(const LocText& why) {
    StandardUIController::ShowGenericPopup(
        {.title = "txtCantSetReferrer", .messages = {{why}}, .titleColour = TitleColours::Red});
}

void ShowReferrer(const NicknameController::Profile& referrer) {
    // The referrer is known by id, but the lookup can end without a profile. The player then
    // learns only that one is set.
    if (referrer == nullptr) return ToasterManager::Toast("txtReferrerIsSet");
    TellAboutReferrals("txtReferrer", {"txtYourReferrerIs", {TextStyles::UsernameInText(referrer->Nickname)}});
}

void AskAsReferrer(const std::string& name) {
    using Status = NbPhotonFriends::NbAddFriendStatus;
    NbPhotonFriends::Instance()->SendFriendRequest(name, [name](Status status, const PublicProfile* referrer) {
        // The profile decides, not the status: an answer other than Success still names the
        // referrer if it brings a profile. The status only selects the message when there is none.
        if (referrer != nullptr) Referrals::AssignReferrer(*referrer);
        ToasterManager::Toast({referrer != nullptr              ? "ReferralSuccess"
                               : status == Status::NotExist     ? "ReferralNotExist"
                               : status == Status::Yourself     ? "ReferralYourself"
                               : status == Status::NoConnection ? "txtFriendsNoConnection"
                                                                : "ReferralFail",
                               {TextStyles::UsernameInText(name)}});
    });
}

void SetTypedReferrer() {
    // The text is read from the popup itself, which isn't checked for null. This must therefore
    // run while a GenericPopup exists, as it does when called through onOk.
    const std::string name =
        NameChoice::Clean(engine::SceneManager::FindFirst<GenericPopup>(true)->GetInputFieldContent());
    if (name.empty()) return ToasterManager::Toast("txtSetReferrerMsg");
    const auto onFound = [name](const NicknameController::Profile& found, UsernameFetchError) {
        // Refuse the name of a bot, because it is probably a typing error.
        if (found != nullptr && NicknameController::IsBot(found->PhotonUserId))
            return ToasterManager::Toast({"ReferralNotExist", {TextStyles::UsernameInText(name)}});
        // A failed lookup also ends here, and its error is ignored: the answer to the friend
        // request tells an unknown name from a missing connection.
        AskAsReferrer(name);
    };
    NicknameController::Instance()->GetPublicProfileFromNickname(name, onFound);
}

} // namespace

void FriendShareButtons::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("pendingReferralClaims", pendingReferralClaims)("totalReferrals", totalReferrals);
    f("readyMarks", readyMarks)("waitingMarks", waitingMarks);
    f.Method("OnShareClick", this, &FriendShareButtons::OnShareClick);
    f.Method("OnClaimReferralsClicked", this, &FriendShareButtons::OnClaimReferralsClicked);
    f.Method("OnSetReferrerClicked", this, &FriendShareButtons::OnSetReferrerClicked);
}

void FriendShareButtons::OnCreate() {
    // These events keep the counts right while the tab stays open. OnEnable alone would leave the
    // old number standing after a claim.
    NbPhotonFriends::OnChanged.Subscribe(this, &FriendShareButtons::ShowCounts);
    Referrals::onClaimed.Subscribe(this, &FriendShareButtons::ShowCounts);
}

void FriendShareButtons::ShowCounts() {
    const std::size_t waiting = Referrals::CalculateUnclaimedReferrals().size();
    pendingReferralClaims->Show({"txtClaimReferrals", {std::to_string(waiting)}});
    totalReferrals->Show({"txtTotalInvitedFriends", {std::to_string(Referrals::ClaimedCount())}});
    // The two conditions exclude each other, so one set of marks is visible at a time.
    readyMarks->SetActive(waiting > 0);
    waitingMarks->SetActive(waiting == 0);
}

void FriendShareButtons::OnShareClick() {
    if (!NameChoice::HasChosenName()) { // the link contains the player's name
        StandardUIController::Instance()->OpenWindow("menu/SettingsWindow");
        return ToasterManager::Toast("txtNameBeforeSharing");
    }
    ShareSheet::Share(DynamicLinks::GetDeeplinkFriendInviteString(), [](ShareSheet::Result result) {
        // The order must follow ShareSheet::Result, whose value is the index: Undetermined is 0,
        // Shared is 1 and NotShared is 2. Closing the sheet without copying thus shows
        // "txtShareCancelled".
        static constexpr std::array tags{"txtFailedToShare", "txtSharedSuccessfully", "txtShareCancelled"};
        Ticker::Show(tags.at(static_cast<std::size_t>(result)), 2);
    });
}

void FriendShareButtons::OnClaimReferralsClicked() {
    if (!NbGameManager::ConnectionCheck()) return;
    // Zero counts as false, so a player with nothing to claim gets an explanation of the reward
    // instead of a ticker with 0.
    if (const int count = Referrals::ClaimReferrals())
        Ticker::Show({"txtClaimedReferrals", {std::to_string(count)}}, 2);
    else TellAboutReferrals("txtFreeLegendary", "txtFreeLegendaryMsg");
}

void FriendShareButtons::OnSetReferrerClicked() {
    // This comes before the checks below, so players who have outgrown the trophy limit can still
    // see their referrer. A bot counts as none and leads on to the popup.
    if (!Referrals::Referrer().empty())
        return NicknameController::Instance()->GetPublicProfileFromPhotonID(Referrals::Referrer(), &ShowReferrer);
    // The limit itself is allowed: 800 trophies pass, 801 are refused.
    if (UserData::Instance()->TotalTrophies() > Referrals::maxTrophiesForTypedName)
        return RefuseReferrer("txtReferrerNewPlayers");
    // An empty user id means that nobody is signed in, which matters only while the setting asks
    // for it.
    if (NbGameManager::settings.requireAuthToSetReferrer && services::SignIn::Instance().UserId().empty())
        return RefuseReferrer("txtReferrerSignIn");
    StandardUIController::ShowGenericPopup({.title = "txtSetReferrer",
                                            .messages = {{"txtSetReferrerMsg"}},
                                            .okText = "txtSetReferrerBrk",
                                            .cancelText = "txtCancel",
                                            .onOk = &SetTypedReferrer,
                                            .titleColour = TitleColours::Green,
                                            .showTextInputField = true});
}
