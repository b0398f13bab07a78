/*
 * Opens a mail to support with details of the session, and attaches an export of the saves if that
 * succeeds. The export must come before the body is written, because its outcome goes into the
 * session details that the body contains.
 */
#include "game/links/SupportMail.h"

#include "engine/core/Log.h"
#include "game/core/NbGameManager.h"
#include "game/core/diagnostics/SessionInfo.h"
#include "game/core/settings/Deployment.h"
#include "game/device/DeviceInfoSaver.h"
#include "game/device/NbMail.h"
#include "game/persistence/transfer/SaveGrabber.h"

void SupportMail::OpenContactEmail(const std::string& subject, std::string (*writeBody)(const std::string& sessionId)) {
    const std::string address = Deployment::Text("support/email");
    if (address.empty()) return engine::Log::Warning("This deployment has no address for support mails.");
    DeviceInfoSaver::SendDeviceInfo();
    const SaveGrabber::Export saves = SaveGrabber::GenerateTempExport();
    const bool isExported = saves.status == SaveStatus::SUCCESS;
    SessionInfo::Set("saveStatus", std::string(engine::NameOf(saves.status)));
    // After a failure this holds the error, otherwise the path of the exported file.
    if (!isExported) SessionInfo::Set("saveErrorInfo", saves.pathOrError);

    const std::string body =
        writeBody != nullptr
            ? writeBody(SessionInfo::GetEncoded())
            : fmt::format("\n\n________\n\nPlease Do Not Modify This\n\nApp Version: {}\n\nSession ID: {}\n\n________",
                          NbGameManager::AppVersion, SessionInfo::GetEncoded());
    // A failed export doesn't stop the mail. It opens without an attachment, and the session
    // details carry the reason.
    if (!isExported) return NbMail::ShowComposer(address, subject, body);
    NbGameManager::RunCoroutine(NbMail::ShowComposerWithAttachment(address, subject, body, saves.pathOrError));
}
