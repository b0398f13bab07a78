#include "game/social/names/NicknameController.h"

#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "game/battle/match/MatchDescription.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/opponents/matchups/NameGenerator.h"
#include "game/opponents/matchups/OpponentProfile.h"
#include "game/persistence/record/Nicknames.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/FriendFields.h"
#include "game/social/names/NameChoice.h"
#include "services/cloud/CloudApp.h"
#include "services/push/PushMessages.h"

using services::Answer;
using services::Database;

namespace {

std::string NamePath(const std::string& name) { return "nicknames/" + engine::text::Lower(name); }
std::string IdPath(const std::string& id) { return "ids/" + id; }

/// Returns whether the text is a single key. Texts from strangers and their links must not lead to other rows.
bool IsOneKey(const std::string& text) { return !text.empty() && Nicknames::Sanitize(text) == text; }

auto& BotProfiles() { return UserData::Instance()->userDataInfo.friends.outgoingBotFriendRequestPhotonIdToPp; }

/// Returns nothing if the row is missing or empty. Throws if it is invalid.
std::optional<PublicProfile> ProfileIn(const Database::Stored& row, const std::string& name) {
    if (!row) return {};
    const auto profile = engine::FromJson<PublicProfile>(*row);
    if (profile.PhotonUserId.empty() && profile.Nickname.empty()) return {};
    if (!engine::text::EqualsIgnoreCase(profile.Nickname, name)) throw std::runtime_error("it has another name");
    return profile;
}

void BeginRegistry() { NicknameController::Instance()->UpdateFriendProfile(); }
const engine::PermanentSubscription beginsWithTheRecord(UserData::OnFinishedLoading, &BeginRegistry);

} // namespace

void NicknameController::OnCreate() {
    Singleton::OnCreate();
    const auto follow = [this](auto&... events) {
        (events.Subscribe(this, [this](auto&&...) { UpdateFriendProfile(); }), ...);
    };
    follow(UserData::OnPublicProfileChange, UserData::OnAvatarChange, UserData::OnNameChange,
           services::PushMessages::Instance().onToken, services::CloudApp::Instance().onConnected,
           LocalizationManager::OnLanguageChangedEvent);
}

bool NicknameController::IsInitialized() {
    return services::CloudApp::Instance().IsInitialized() && UserData::FinishedLoading();
}

// ---------------------------------------------------------------- the player's own rows

void NicknameController::OnUpdate() {
    // Don't publish the profile while a new name is being written, because it still has the old one.
    if (!isProfileStale || writesUnderWay > 0 || !IsInitialized() || (mustWait && mustWait())) return;
    isProfileStale = false;
    if (!NameChoice::HasChosenName()) return;
    SetNicknameAndPublicProfileOnFirebase(
        UserData::Instance()->Nickname(), [](const Answer<services::Nothing>& answer) {
            if (answer) return;
            engine::Log::Warning("The player's profile wasn't published: {}", answer.error);
            if (answer.failure == services::Failure::Refused) OnNameLost();
        });
}

void NicknameController::SetNicknameAndPublicProfileOnFirebase(const std::string& nickname,
                                                               services::Callback<services::Nothing> done) {
    if (!IsInitialized() || !IsOneKey(nickname)) return done({std::nullopt, "The name can't be published"});
    PublicProfile profile = UserData::Instance()->Pp();
    profile.Nickname = nickname;
    profile.FirebaseUid.clear(); // the account is private
    Database::Changes rows;
    rows.Set(NamePath(nickname), engine::ToJson(profile))
        .Set(IdPath(profile.PhotonUserId), engine::ToJson(engine::text::Lower(nickname)));
    ++writesUnderWay;
    Database::Instance().WriteAll(rows, [self = engine::Ref(this), done = std::move(done)](const auto& answer) {
        if (!self) return;
        --self->writesUnderWay;
        done(answer);
    });
}

void NicknameController::DeleteUsername(const std::string& name) {
    if (!IsInitialized() || !IsOneKey(name)) return;
    Database::Instance().Delete(NamePath(name), [](const Answer<services::Nothing>& answer) {
        if (!answer) engine::Log::Warning("The name wasn't released: {}", answer.error);
    });
}

// ---------------------------------------------------------------- other players

void NicknameController::GetUsernameExist(const std::string& name, std::function<void(bool, UsernameFetchError)> done) {
    GetPublicProfileFromNickname(name, [done = std::move(done)](const Profile& profile, UsernameFetchError error) {
        done(profile != nullptr, error);
    });
}

void NicknameController::GetPublicProfileFromNickname(const std::string& name, Found done) {
    using enum UsernameFetchError;
    if (!IsInitialized()) return done(nullptr, ErrorNotInit);
    if (!IsOneKey(name)) return done(nullptr, ErrorUsernameNullOrEmpty);
    Database::Instance().Read(
        NamePath(name), [self = engine::Ref(this), name, done = std::move(done)](const Answer<Database::Stored>& row) {
            if (!self) return;
            Profile found;
            try {
                if (!row) throw std::runtime_error(row.error);
                if (const auto profile = ProfileIn(*row.value, name)) found = self->Remember(*profile);
                else if (NameGenerator::CanBeBotName(name)) found = MakeBotProfile(engine::text::Lower(name));
            } catch (const std::exception& failure) {
                engine::Log::Warning("The profile of {} can't be read: {}", name, failure.what());
                return done(nullptr, ErrorExceptionWhileChecking);
            }
            done(found, NoError);
        });
}

NicknameController::Profile NicknameController::MakeBotProfile(const std::string& lowerName) {
    const std::string id = botIdPrefix + lowerName;
    const auto [known, isNew] = BotProfiles().try_emplace(id);
    PublicProfile& profile = known->second;
    if (isNew) {
        MatchSide bot;
        bot.name = lowerName;
        profile = {.PhotonUserId = id,
                   .AvatarId = OpponentProfile::GetRandomOpponentAvatar(bot),
                   .Nickname = lowerName,
                   .RegistrationToken = "bot",
                   .languageCode = LocalizationManager::CurrentLanguage().languageCode};
    }
    const OpponentProfile& met = OpponentProfile::Instance();
    for (const auto& [name, trophies] : met.historicalUsernameTrophies) {
        if (!engine::text::EqualsIgnoreCase(name, lowerName)) continue;
        profile.Trophies = trophies;
        if (const auto shown = met.historicalUsernameAvatars.find(name); shown != met.historicalUsernameAvatars.end())
            profile.AvatarId = shown->second;
    }
    return std::make_shared<PublicProfile>(profile);
}

NicknameController::Profile NicknameController::Remember(const PublicProfile& profile) {
    auto& known = photonIdToPublicProfile[profile.PhotonUserId];
    if (!known) known = std::make_shared<PublicProfile>();
    *known = profile;
    if (subscribedTrophyUpdates.contains(profile.PhotonUserId)) Watch(profile.PhotonUserId, profile.Nickname);
    return known;
}

void NicknameController::GetPublicProfileFromPhotonID(const std::string& id, std::function<void(Profile)> done,
                                                      bool afresh) {
    if (!IsInitialized()) return done(nullptr);
    if (const auto bot = BotProfiles().find(id); bot != BotProfiles().end())
        return done(std::make_shared<PublicProfile>(bot->second));
    if (!IsOneKey(id)) return done(nullptr);
    if (const auto known = photonIdToPublicProfile.find(id); !afresh && known != photonIdToPublicProfile.end())
        return done(known->second);

    Database::Instance().Read(
        IdPath(id), [self = engine::Ref(this), id, done = std::move(done)](const Answer<Database::Stored>& row) {
            if (!self) return;
            std::string name;
            try {
                if (row && *row.value) engine::FromJson(**row.value, name);
            } catch (const std::exception&) { // treat it as missing
            }
            self->GetPublicProfileFromNickname(name, [id, done](const Profile& profile, UsernameFetchError error) {
                // The name may belong to another player by now.
                if (profile != nullptr && profile->PhotonUserId == id) return done(profile);
                engine::Log::Warning("No profile was found for the id {}: {}", id, engine::NameOf(error));
                done(nullptr);
            });
        });
}

void NicknameController::SubscribeToTrophyUpdates(const PublicProfile& profile) {
    if (IsInitialized() && !profile.PhotonUserId.empty() && !BotProfiles().contains(profile.PhotonUserId))
        Watch(profile.PhotonUserId, profile.Nickname);
}

void NicknameController::Watch(const std::string& id, const std::string& nickname) {
    auto& [watchedName, listener] = subscribedTrophyUpdates[id];
    if (!IsOneKey(nickname) || engine::text::EqualsIgnoreCase(std::exchange(watchedName, nickname), nickname)) return;
    listener = Database::Instance().Listen(NamePath(nickname) + "/Trophies",
                                           [self = engine::Ref(this), id](const auto& heard) {
                                               if (self) self->OnWatchedTrophies(id, heard);
                                           });
}

void NicknameController::OnWatchedTrophies(const std::string& id, const Answer<Database::Stored>& heard) {
    if (!heard) return; // the value arrives again when the connection is back
    if (!*heard.value)
        return GetPublicProfileFromPhotonID(
            id, [](const Profile&) {}, true); // this player may have another name now
    int trophies = 0;
    try {
        engine::FromJson(**heard.value, trophies);
    } catch (const std::exception&) {
        return engine::Log::Warning("The trophies of {} aren't a number.", id);
    }
    if (const auto known = photonIdToPublicProfile.find(id); known != photonIdToPublicProfile.end())
        known->second->Trophies = trophies;
    OnFriendTrophyCount(id, trophies);
}
