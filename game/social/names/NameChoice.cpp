#include "game/social/names/NameChoice.h"

#include "engine/core/Text.h"
#include "game/core/time/NetworkInfo.h"
#include "game/opponents/matchups/NameGenerator.h"
#include "game/persistence/record/Nicknames.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/IdentityFields.h"
#include "game/persistence/transfer/SavedProgress.h"
#include "game/social/names/NicknameController.h"
#include "services/cloud/CloudApp.h"

#include <algorithm>

namespace {

bool isApplyingName = false;

void NoteLostName() { Nicknames::isNameLost = true; }
const engine::PermanentSubscription hearsOfLostName(NicknameController::OnNameLost, &NoteLostName);
void ForgetLostName() { Nicknames::isNameLost = false; }
const engine::PermanentSubscription hearsOfOtherPlayer(SavedProgress::OnReplaced, &ForgetLostName);

bool IsGuestName(const std::string& name) {
    constexpr std::string_view guest = "guest";
    return engine::text::Lower(name).starts_with(guest) && name.size() > guest.size() &&
           name.find_first_not_of("0123456789", guest.size()) == name.npos;
}

/// Called when the cloud has given the player the name.
std::optional<LocText> AdoptName(const std::string& name, bool chargePrice) {
    if (!Pay(NameChoice::PriceOfName(chargePrice))) return "NameNotEnoughGems"; // the gems were spent while waiting
    UserData& user = *UserData::Instance();
    const std::string before = user.Nickname();
    IdentityFields& identity = user.userDataInfo.identity;
    identity.paidForNameChange |= chargePrice;
    identity.firebaseUniqueId = name;
    ForgetLostName();
    user.SetNickname(name);
    user.SaveUserData(true);
    NameChoice::OnUsernameSet(name, before);
    return {};
}

} // namespace

bool NameChoice::HasChosenName() {
    const IdentityFields& identity = UserData::Instance()->userDataInfo.identity;
    return !Nicknames::isNameLost && !identity.firebaseUniqueId.empty() && !IsGuestName(identity.nickname);
}

bool NameChoice::IsApplying() { return isApplyingName; }
Price NameChoice::PriceOfName(bool chargePrice) { return chargePrice ? Price::Gems(NameChangePrice) : Price::Free(); }

std::string NameChoice::Clean(const std::string& typed) {
    // `Sanitize` returns a guest's name if no character is allowed. With an "x" in front, it then returns only "x".
    const bool keepsAnything = Nicknames::Sanitize('x' + typed) != "x";
    return keepsAnything ? Nicknames::Sanitize(typed) : std::string();
}

bool NameChoice::LosesLetters(const std::string& typed) {
    return std::ranges::any_of(typed, [](unsigned char byte) { return byte >= 0x80; });
}

std::optional<LocText> NameChoice::NameIssue(const std::string& name, bool chargePrice) {
    if (NameGenerator::IsObjectionable(name) || name.find_first_of("$#.[]") != name.npos) return "NameInvalidWords";
    if (std::ssize(name) > MaxNameLength) return LocText("NameMaxLength", {std::to_string(MaxNameLength)});
    if (name.empty() || IsGuestName(name)) return "NameEnterValid";
    if (chargePrice && name == UserData::Instance()->Nickname()) return "NameIsHisAlready";
    if (!services::CloudApp::IsLocalOnly() && !services::CloudApp::IsConnected() && !NetworkInfo::InternetReachable())
        return "NameRequiresInternet";
    if (PriceOfName(chargePrice).IsUnaffordable()) return "NameNotEnoughGems";
    // Complaints and friend requests go by the name, so it mustn't mean both a player and a bot.
    if (NameGenerator::CanBeBotName(name)) return "NamePickUnique";
    return {};
}

void NameChoice::Apply(const std::string& name, bool chargePrice, std::function<void(std::optional<LocText>)> done) {
    if (isApplyingName) return;
    if (const auto issue = NameIssue(name, chargePrice)) return done(issue);

    isApplyingName = true;
    NicknameController::Instance()->SetNicknameAndPublicProfileOnFirebase(
        name, [=](const services::Answer<services::Nothing>& taken) {
            isApplyingName = false;
            if (!taken && taken.failure == services::Failure::Refused) return done("NamePickUnique");
            const std::optional<LocText> issue = taken ? AdoptName(name, chargePrice) : "NameServerFail";
            if (issue)
                // The cloud may already have the new name, so publish the current one again.
                NicknameController::Instance()->UpdateFriendProfile();
            done(issue);
        });
}
