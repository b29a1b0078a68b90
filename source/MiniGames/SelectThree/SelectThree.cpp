#include "MiniGames/SelectThree/SelectThree.h"
#include "Common/Controls/BaseBoard.h"
#include "Common/Sound/AudioPlayer.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/Random.h"
#include "Engine/Interface/Button.h"
#include "Engine/Motion/Timeline.h"
#include "Engine/Scene/Template.h"
#include "MiniGames/Arcade/Widgets/UiToolkitAnimator.h"
#include <numeric>

static constexpr int CardCount = 9, AlikeCount = 3;

void SelectThree::Start()
{
    _cards = _table->Copy(Owner().In(), *Root).FindInChildren<BaseBoard>();
    _cards->SetCount(CardCount);
    for (int id = 0; id < CardCount; ++id)
        _cards->RowAt(size_t(id)).Get<Button>().AddListener([this, id] { BtnClicked(id); }, Life());
    NextTurn();
}

void SelectThree::Fields(FieldList& f)
{
    MiniGameDefault::Fields(f);
    f.FIELDS(_table, _correctSound, _wrongSound, _turnSound);
    f("Sprites", _sprites);
}

void SelectThree::BtnClicked(int id)
{
    const bool isCorrect = std::erase(_correctIds, id) > 0;
    SceneObject& card = _cards->RowAt(size_t(id));
    card.Child(isCorrect ? "Correct" : "Wrong")->SetActive(true);
    _effect.Complete();
    _effect = isCorrect ? UiToolkitAnimator::DoCorrectEffect(card) : UiToolkitAnimator::DoWrongEffect(card);
    (!isCorrect ? _wrongSound : _correctIds.empty() ? _turnSound : _correctSound)->Play();
    if (_correctIds.empty()) NextTurn();
}

// The first of the shuffled pictures lies on the first three of the shuffled cards.
void SelectThree::NextTurn()
{
    std::vector<int> ids(CardCount);
    std::iota(ids.begin(), ids.end(), 0);
    _random->Shuffle(ids);
    _random->Shuffle(_sprites);
    _correctIds.assign(ids.begin(), ids.begin() + AlikeCount);

    for (size_t i = 0; i < ids.size(); ++i)
    {
        SceneObject& card = _cards->RowAt(size_t(ids[i]));
        card.Child("Picture")->Get<Image>().Shown = _sprites.at(i < AlikeCount ? 0 : i);
        for (const char* mark : {"Correct", "Wrong"}) card.Child(mark)->SetActive(false);
        card.Get<Timeline>().Play();
    }
}
