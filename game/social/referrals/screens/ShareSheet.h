#pragma once

#include "engine/scene/Component.h"

/// Replaces a phone's share sheet: shows a link with instructions, and copies it.
class ShareSheet : public engine::Component {
public:
    enum class Result { Undetermined, Shared, NotShared };
    /// Copying the link counts as sharing, unless the clipboard fails. Closing the sheet in any other way doesn't.
    static void Share(const std::string& link, std::function<void(Result)> done);

    void Describe(engine::Fields& f) override;
    void OnDestroy() override;

private:
    void Copy();

    std::string link;
    std::function<void(Result)> done;
    Result result = Result::NotShared;
};
