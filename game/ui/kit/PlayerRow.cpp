#include "game/ui/kit/PlayerRow.h"

#include "engine/text/Look.h"
#include "engine/ui/Image.h"
#include "game/core/texts/AmountText.h"
#include "game/cosmetics/CosmeticResources.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/localization/LocalizedTMPro.h"

static const engine::Registered<PlayerRow> registeredPlayerRow;

void PlayerRow::Show(const Player& player) {
    const Parts parts(*object);
    GetComponent<engine::Image>()->SetPicture(player.isSelf ? "UI/panel_player" : "UI/tile");

    const bool isOnPodium = player.rank <= 3;
    parts.Picture("Rank", engine::Picture(isOnPodium ? "UI/stop_reached" : "UI/stop"));
    parts["Rank"].SetActive(player.rank > 0);
    parts.Text("Rank/Label", LocText::Final(std::to_string(player.rank)));
    parts.Get<LocalizedTMPro>("Rank/Label").color = engine::Look::ColorNamed(isOnPodium ? "textOnAccent" : "text");

    // Another player's version of the game may have avatars that this one lacks.
    const AvatarCosmetic* avatar = CosmeticResources::GetAvatar(player.avatar);
    parts.Picture("Avatar/Picture", avatar != nullptr ? avatar->picture : engine::Picture("Icons/Avatars/avatar_0"));
    parts.Picture("Avatar/Frame", engine::Picture(player.isVip ? "UI/frame_vip" : "UI/frame_player"));
    parts["Avatar/Online"].SetActive(player.isOnline.has_value());
    parts.Get<engine::Image>("Avatar/Online").greyscale = player.isOnline != true;

    auto& name = parts.Get<LocalizedTMPro>("Who/Name");
    name.SetPlainText(player.name);
    name.color = engine::Look::ColorNamed(player.isVip ? "gold" : "text");
    parts.Text("Who/Detail", player.detail);

    parts["Score"].SetActive(player.score.has_value());
    parts.Picture("Score/Icon", engine::Picture(player.scoreIcon));
    parts.Text("Score/Amount", LocText::Final(GroupedText(player.score.value_or(0))));
    parts["Actions"].SetActive(!parts["Actions"].Children().empty());
}
