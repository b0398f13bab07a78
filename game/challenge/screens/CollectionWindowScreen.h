#pragma once

#include "engine/scene/Layout.h"
#include "game/challenge/ChallengeDate.h"
#include "game/challenge/screens/ResultButtonIniter.h"

/// Shows the medals of six months.
class CollectionWindowScreen : public engine::Component {
public:
    static constexpr int monthCount = 6;

    struct CollectionData {
        engine::Picture medalImage;
        std::string monthText;
    };
    /// Returns the medals of `lastMonth` and of the five months before it.
    static std::vector<CollectionData> CreateCollectionData(ChallengeDate lastMonth);

    /// Throws unless `collectionData` contains six months.
    void Build(const LocText& head, const std::vector<CollectionData>& collectionData,
               const std::vector<ResultButtonData>& buttonData);

    void Describe(engine::Fields& f) override;

private:
    engine::TemplateName monthPref, buttonPref;
};
