#include "Meta/Home/RoadMap/RoadMapManager.h"

#include "Common/Level/CurrentLevel.h"
#include "Common/Level/LevelResults.h"
#include "Common/Level/LevelsData.h"
#include "Common/Menu/DialogFlows.h"
#include "Engine/Interface/Layout.h"
#include "Engine/Interface/ScrollView.h"
#include "Framework/Users/MyProfile.h"
#include "Meta/Home/RoadMap/RoadMapButton.h"

void RoadMapManager::Created()
{
    AnimatedDialog::Created();
    _gameOpened->Subscribe(Life(), [this](const GameOpened&) { Dispose(); });  // a level ends on the home page
}

void RoadMapManager::Started()
{
    OnPress(*_btnSettings, [this] { return OpenSettings(); });
    LayRoad();
    SetRoadMap();
    SetBalloon().Forget();
}

// From the bottom upwards. Each stretch goes behind the last, whose trees reach over it.
void RoadMapManager::LayRoad()
{
    const auto levels = size_t(_levelsData->LevelCount());
    for (size_t laid = 0; _buttons.size() < levels; ++laid)
    {
        SceneObject& stretch = _stretches[laid % _stretches.size()]->Copy(Owner().In(), *_road);
        stretch.SetIndex(1);  // below the end of the road
        for (RoadMapButton* button : stretch.AllInChildren<RoadMapButton>())
            if (_buttons.size() < levels) _buttons.emplace_back(*button);
            else button->Owner().SetActive(false);
    }
    Rebuild(_road->Get<Rectangle>());
}

void RoadMapManager::SetRoadMap()
{
    const int level = _myProfile->GetLevel(), count = int(_buttons.size());
    for (int index = 0; index < count; ++index)
    {
        RoadMapButton& button = *_buttons[size_t(index)];
        button.Show(index, level);
        OnPress(button.Owner().Get<Button>(), [this, index] { return LoadLevel(index); });
    }
    _scroll->Show(_buttons[size_t(std::clamp(level, 0, count - 1))]->Owner().Get<Rectangle>());
}

Task<> RoadMapManager::SetBalloon()
{
    constexpr double Pause = 1, TravelTime = 1.2;  // seconds
    const int level = _myProfile->GetLevel();
    const bool travels = _results->HasResult && _results->Win && level > 0 && level < int(_buttons.size());
    _balloon->SetIndex(-1);
    _balloon->SetLocalPosition(BalloonPlaceAt(travels ? level - 1 : level));
    if (!travels) co_return;

    _results->HasResult = false;  // it travels once for a win
    co_await Delay(Pause, Life());
    LocalMove(*_balloon, BalloonPlaceAt(level), TravelTime, {.Curve = InOutSine});
}

Task<> RoadMapManager::LoadLevel(int index)
{
    _currentLevel->Level = index;
    if (index < _myProfile->GetLevel()) co_await _replayDialog->Create();
    else co_await _playDoor->Create();
}

Task<> RoadMapManager::OpenSettings() { co_await _settingsFactory->Create(); }

Vector3 RoadMapManager::BalloonPlaceAt(int level) const
{
    const SceneObject& button = _buttons[size_t(std::clamp(level, 0, int(_buttons.size()) - 1))]->Owner();
    return button.Parent()->LocalPosition() + button.LocalPosition();
}

void RoadMapManager::Fields(FieldList& f)
{
    f.FIELDS(_scroll, _stretches, _btnSettings);
    f("content", _road)("baloon", _balloon);
}
