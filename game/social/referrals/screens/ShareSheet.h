#pragma once

#include "engine/scene/Component.h"

/// Takes the place of a phone's share sheet: shows a link and how it is used, and copies it.
class ShareSheet : public engine::Component {
public:
    /// Copying counts as shared, every other way out as not.
    static void Share(const std::string& link, std::function<void(bool isShared)> done);

    void Describe(engine::Fields& f) override;
    void OnDestroy() override;

private:
    void Copy();

    std::string link;
    std::function<void(bool)> done;
    bool isCopied = false;
};
