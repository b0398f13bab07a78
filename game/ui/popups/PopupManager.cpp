#include "game/ui/popups/PopupManager.h"

#include "game/ui/framework/NbModal.h"

static const engine::Registered<PopupManager> registeredPopupManager;

/// The names of the popups in the log. `NameOf` doesn't support values this high.
static const std::map<PopupType, const char*> loggedNames{{PopupType::Tips, "Tips"},
                                                          {PopupType::PointEvent, "Point Event"},
                                                          {PopupType::RemoteConfig, "RemoteConfig"},
                                                          {PopupType::ExistingSale, "Existing Sale"},
                                                          {PopupType::SupportChest, "SupportChest"},
                                                          {PopupType::DailyCheckIn, "Daily Check In"},
                                                          {PopupType::SaleChest, "SaleChest"},
                                                          {PopupType::GroupSale, "GroupSale"},
                                                          {PopupType::Rate, "Rate"},
                                                          {PopupType::Records, "Records"},
                                                          {PopupType::SeasonEnd, "SeasonEnd"},
                                                          {PopupType::NewSeasonDetails, "NewSeasonDetails"},
                                                          {PopupType::NewSeasonAnimation, "NewSeasonAnimation"},
                                                          {PopupType::Profile, "Profile"},
                                                          {PopupType::Tutorial, "Tutorial"}};

static bool IsSale(PopupType type) {
    return type == PopupType::GroupSale || type == PopupType::SaleChest || type == PopupType::ExistingSale;
}

void PopupManager::Show(PopupType type, const std::string& layout) {
    Show(type, {.show = [layout] { onWindowRequested(layout); }});
}

void PopupManager::Show(PopupType type, Popup popup) {
    if (!Available() || !Instance()->IsActive()) return;
    if (blocker && blocker->IsActive()) {
        Instance()->popups.clear();
        return;
    }
    Instance()->popups.emplace(type, std::move(popup));
    if (!std::exchange(Instance()->isCollecting, true)) Instance()->StartRoutine(Instance()->SpawnPopup());
}

engine::Routine PopupManager::SpawnPopup() {
    co_await engine::EndOfFrame();
    // The first popup goes ahead of older ones that are still waiting. Each of the others must be allowed to follow the
    // one before it.
    std::deque<Entry> chosen;
    for (const auto& entry : popups) {
        if (!chosen.empty() && IsSale(entry.first)) continue; // a sale doesn't follow another popup of the same frame
        if (!chosen.empty() && !AllowQueuing(chosen.back(), entry)) break;
        // The event popup can be dropped, because it is requested again when the menu next opens.
        if (chosen.size() >= 2 && entry.first == PopupType::PointEvent) break;
        chosen.emplace_back(entry);
    }
    popups.clear();
    isCollecting = false;
    if (chosen.empty()) co_return;
    popupQueue.insert(popupQueue.end(), chosen.begin() + 1, chosen.end());
    popupQueue.push_front(std::move(chosen.front()));
    ShowNext();
}

/// `SpawnPopup` stops when the menu is deactivated, so the next request must start it again.
void PopupManager::OnDisable() {
    popups.clear();
    isCollecting = false;
}

void PopupManager::PopupClosed() {
    // A reward popup can close while the window that gave the reward is still open.
    if (Available() && !NbModal::ModalOpen()) Instance()->ShowNext();
}

void PopupManager::ShowNext() {
    if (blocker && blocker->IsActive()) return; // the popups stay in the queue
    // If a popup fails or has nothing to show, no window opens, and none will close to show the next popup. So continue
    // until one opens.
    for (const NbModal* before = NbModal::Newest(); !popupQueue.empty() && NbModal::Newest() == before;) {
        const Entry next = std::move(popupQueue.front());
        popupQueue.pop_front();
        if (const auto name = loggedNames.find(next.first); name != loggedNames.end())
            engine::Log::Info("PopupManager: {} popup", name->second);
        try {
            if (next.second.show) next.second.show();
        } catch (...) {
            engine::Log::CurrentException("Popup " + std::to_string(static_cast<int>(next.first)));
        }
    }
}

bool PopupManager::AllowQueuing(const Entry& current, const Entry& next) {
    switch (current.first) {
    case PopupType::Tutorial:
    case PopupType::Records:
    case PopupType::RemoteConfig:
    case PopupType::PointEvent: return false;
    case PopupType::NewSeasonDetails: return next.first == PopupType::Custom && next.second.popupAfterSeason;
    case PopupType::Custom: return current.second.allowQueuedPopups;
    default: return true;
    }
}
