#include "App/Gallery/ClipsPage.h"
#include "Engine/Motion/Timeline.h"

void ClipsPage::Started()
{
    _btnAgain->AddListener([this] { PlayAgain(); }, Life());
}

void ClipsPage::PlayAgain()
{
    _tiles->SetActive(false);
    for (Timeline* timeline : _tiles->AllInChildren<Timeline>()) timeline->Restore();
    _tiles->SetActive(true);
}
