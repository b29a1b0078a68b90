#include "Framework/Storage/TutorialData.h"
#include "Engine/Data/Fields.h"
#include <algorithm>

bool TutorialData::IsTutorialPassed(const std::string& tutorialId) const
{
    return std::ranges::find(_passedTutorials, tutorialId) != _passedTutorials.end();
}

void TutorialData::AddPassedTutorial(const std::string& tutorialId)
{
    if (!IsTutorialPassed(tutorialId)) _passedTutorials.push_back(tutorialId);
}

void TutorialData::Clear()
{
    State = OnlineObjectState::Pending;
    VersionNo = 0;
    _passedTutorials.clear();
}

void TutorialData::Fields(FieldList& f)
{
    StorageObject::Fields(f);
    f("PassedTutorials", _passedTutorials, Replace);
}
