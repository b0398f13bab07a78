#pragma once

#include "engine/scene/Component.h"

/// Takes the place of a phone's share sheet: shows a link and how it is used, and copies it.
class ShareSheet : public engine::Component {
public:
    enum class Result { Undetermined, Shared, NotShared };
    /// Copying counts as shared, unless the clipboard doesn't take the link; every other way out doesn't.
    static void Share(const std::string& link, std::function<void(Result)> done);

    void Describe(engine::Fields& f) override;
    void OnDestroy() override;

private:
    void Copy();

    std::string link;
    std::function<void(Result)> done;
    Result result = Result::NotShared;
};
