#include "game/accounts/cloud/StorageController.h"
#include "game/accounts/screens/AccountQuestion.h"
#include "services/device/Device.h"

/// Asks whether to keep this device's progress or the player's copy in the cloud.
class DeviceWarningScreen : public AccountQuestion {
public:
    void Describe(engine::Fields& f) override {
        AccountQuestion::Describe(f);
        f.Method("UploadLocal", this, &DeviceWarningScreen::UploadLocal);
        f.Method("DownloadRemote", this, &DeviceWarningScreen::DownloadRemote);
    }

    void OnStart() override {
        const auto& conflict = StorageController::Instance()->OpenConflict();
        const bool isNewer = conflict && conflict->kind == StorageController::Conflict::Kind::NewerCopy;
        Parts(*object).Text("Frame/Title", isNewer ? "txtDownloadError" : "txtUploadError");
        const FileMetadata copy = conflict ? conflict->copy : FileMetadata();
        const bool areAlike = copy.model.empty() || copy.model == services::Device::Model();
        ShowSides(NameOf(services::Device::Model(), services::Device::Name(), areAlike),
                  NameOf(copy.model, copy.machine, areAlike));
    }

private:
    static std::string NameOf(const std::string& model, const std::string& machine, bool withMachine) {
        return withMachine && !machine.empty() ? fmt::format("{} ({})", model, machine) : model;
    }

    void UploadLocal() {
        if (Close()) StorageController::Instance()->KeepLocal();
    }
    void DownloadRemote() {
        if (Close()) StorageController::Instance()->KeepCloud();
    }
    void Dismiss() override {
        if (Close()) StorageController::Instance()->Postpone();
    }
};

static const engine::Registered<DeviceWarningScreen> registeredDeviceWarningScreen;
