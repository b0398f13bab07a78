#include "game/multiplayer/lobby/FriendInvite.h"

#include "engine/core/Text.h"
#include "game/multiplayer/lobby/CloudRegion.h"
#include "game/multiplayer/lobby/CustomMatchBackend.h"

std::string FriendInvite::ToMessage() const {
    return fmt::format("{},{},{}", engine::NameOf(matchType), roomCode, region);
}

std::optional<FriendInvite> FriendInvite::FromMessage(std::string_view message) {
    const auto fields = engine::text::Split(message, ',');
    if (fields.size() < 3 || fields[1].size() != CustomMatchBackend::codeLength) return std::nullopt;
    for (const MatchType type : {MatchType::Multiplayer, MatchType::MultiplayerCoop})
        if (fields[0] == engine::NameOf(type))
            return FriendInvite{type, std::string(fields[1]), CloudRegion::GetPunRegionName(fields[2])};
    return std::nullopt;
}

std::optional<FriendInvite> FriendInvite::GetLatestInvite(std::span<const std::string> messages, MatchType type) {
    for (const std::string& message : messages | std::views::reverse) {
        if (message == cancelMessage) break;
        if (auto invite = FromMessage(message); invite && invite->matchType == type) return invite;
    }
    return std::nullopt;
}
