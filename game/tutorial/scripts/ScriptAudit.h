#pragma once

#include "game/tutorial/scripts/DialogDB.h"
#include "game/tutorial/scripts/TutorialDB.h"

#include <set>

class CatalogCheck;

/// Finds mistakes in scripts that would otherwise stop newcomers. The build checks all shipped scripts with it.
class ScriptAudit {
public:
    explicit ScriptAudit(CatalogCheck& check) : check(check) {}

    /// Checks these lessons, the dialogs and recordings that they refer to, and the built-in dialogs.
    void AuditShipped(const std::vector<std::string>& lessons);
    void Audit(const TutorialDB& lesson);
    void Audit(const DialogDB& dialog);

private:
    template <class Script> void AuditAsset(const std::string& name);
    void AuditStep(const TutorialDB& lesson, int index);
    void AuditFailSteps(const TutorialDB& lesson);
    void AuditParams(const std::string& place, std::string_view form, const ScriptParams& params,
                     const std::string& tag = {});
    void AuditParam(char kind, const ScriptParams& params, std::size_t index);
    void AuditTag(const std::string& tag);

    CatalogCheck& check;
    std::set<std::string> tags, assets;
};
