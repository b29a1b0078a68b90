#pragma once
#include "Engine/Scene/Component.h"

class LevelsData;
class Rectangle;
class Scrivo;
class SocialDialogs;
struct LeaderboardRecord;

// A player in a ranking; a tap offers their profile. Its object also has a PlayerRow and a Button.
class LeaderboardPageItem : public Component
{
public:
    virtual void SetItemData(const LeaderboardRecord& record, int rankOverride);  // below 1: the record's rank

    void Created() override;
    void Fields(FieldList& f) override;

protected:
    virtual bool MayHaveMedal(const LeaderboardRecord&) const { return true; }

private:
    void ShowSubScore(const LeaderboardRecord& record);
    void OfferProfile();

    Ref<Rectangle> _userAvatar;       // where the pop-up opens
    Ref<Scrivo> _txtSubScore;         // optional: the crowns of a champion
    Ref<SceneObject> _subScorePanel;  // around it; hidden without crowns
    Service<SocialDialogs> _socialDialogs;
    Service<LevelsData> _levelsData;
};
