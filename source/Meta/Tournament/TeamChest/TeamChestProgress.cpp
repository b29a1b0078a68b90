#include "Meta/Tournament/TeamChest/TeamChestProgress.h"

#include "Common/Menu/Widgets/ProgressBar.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Tournament/TournamentDefs.h"
#include "Meta/Tournament/Parts/TournamentMarks.h"
#include "Meta/Tournament/TeamChest/TeamChestGift.h"

Task<bool> TeamChestProgress::Play(InTeamTournamentDTO tournament)
{
    // "MaxScore" is no score: it picks the row of goals for a team of this size.
    const auto& rows = _tournamentDef->ScoreSteps;
    const std::vector<int32_t> steps =
        rows.at(std::min(size_t(std::max(tournament.MaxScore, 0)), rows.size() - 1)).Steps;
    PlaceChests(steps, tournament.ChestsState);

    const int maximum = steps.back(), score = std::min(tournament.Score, maximum);
    const int last = _marks->DeviceNumber(DeviceMark::ChestScore);
    const int from = score < last ? 0 : last;  // less than before: a new period
    Show(from, maximum);
    if (IsAnyReady()) _bar->SetText(Format("{0}/{1}", score, maximum));  // that chest comes first
    else
    {
        auto show = [this, maximum](float shown) { Show(int(shown), maximum); };
        _growing.Kill();  // the page may be loaded anew while the bar is on its way
        _growing = Animate(*this, float(from), float(score), score - from < 10 ? 1 : 2, show);
        co_await _growing.Done(Life());
    }
    _marks->SetDeviceNumber(DeviceMark::ChestScore, score);
    co_return IsAnyReady();
}

void TeamChestProgress::PlaceChests(const std::vector<int32_t>& steps, const std::vector<bool>& opened)
{
    for (size_t i = 0; i < _gifts.size(); ++i)
    {
        const Vector2 place{float(steps.at(i)) / float(std::max(steps.back(), 1)), 1};
        _gifts[i]->Owner().Get<Rectangle>().SetAnchors(place, place);
        _gifts[i]->SetItemData(steps[i], i < opened.size() && opened[i], _tournamentDef->Prizes.at(i).Prizes.Items);
    }
}

void TeamChestProgress::Show(int score, int maximum)
{
    _bar->Set(score, maximum);
    for (const Ref<TeamChestGift>& gift : _gifts) gift->ShowScore(score);
}

bool TeamChestProgress::IsAnyReady() const
{
    return std::ranges::any_of(_gifts, [](const Ref<TeamChestGift>& gift) { return gift->IsReady(); });
}

Task<bool> TeamChestProgress::OpenReachedChests()
{
    for (const Ref<TeamChestGift>& gift : _gifts)
        if (gift->IsReady() && !co_await gift->ClaimGift()) co_return false;
    co_return true;
}

void TeamChestProgress::Fields(FieldList& f) { f.FIELDS(_bar, _gifts); }
