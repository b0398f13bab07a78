#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"

class ListState;
class LocalizedTMPro;

/// The window of the leaderboards. It opens with the entries that were loaded last, and updates when the cloud answers.
class NbFirebaseController : public engine::Component {
public:
    void SetPvpMode() { SetMode(false); }
    void SetCoopMode() { SetMode(true); }

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    struct List {
        engine::Ref<engine::SceneObject> canvas, rows;
        engine::TemplateName row;
        void Describe(engine::Fields& f);
    };
    void SetMode(bool isCoop);
    void UpdateScores();
    template <class Board, class Entries>
    void Fill(const List& list, const Board& board, const Entries& entries, int most);

    List pvp, coop;
    engine::Ref<LocalizedTMPro> description;
    engine::Ref<engine::SceneObject> aloneNote;
    engine::Ref<ListState> leaderboardUnavailableContainer;
    bool showCoopScores = false;
};
