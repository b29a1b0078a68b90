#include "Meta/Chest/ChestLogic.h"

#include "Engine/Base/Log.h"
#include "Engine/Tasks/Waits.h"

ChestLogic::ChestLogic()
{
    _loaded->Subscribe(Life(), [this](const DoneOnlineObjectLoad& load) {
        if (load.Successful) Initialize().Forget();
    });
}

Task<> ChestLogic::Initialize()
{
    co_await NextFrame(Life());
    co_await RegisterInEvent();
}

Task<> ChestLogic::RegisterInEvent()
{
    if (!_joining.IsPending() && !ChestEvent()) _joining = Join();
    co_await WaitWhile([this] { return _joining.IsPending(); }, Life());
}

Task<> ChestLogic::Join()
{
    try
    {
        const Response response = co_await Caught(_eventManager->RegisterInEvent(EventId));
        if (!response.IsSuccessful()) Log::Warning("Cannot join the star chest: {0}", response.ErrorMessage());
    }
    catch (const std::exception&)
    {
        Log::Exception(std::current_exception(), "joining the star chest");
    }
}

// Every chest costs as much as the first.
int ChestLogic::GetRequiredStarCount() const
{
    constexpr int DefaultPrice = 10;
    const EventDef* def = ChestEventDef();
    const EventLevelDef* first = def ? def->GetLevel(0) : nullptr;
    if (!first || first->Missions.empty() || first->Missions.front().SkipPrice.Id.empty()) return DefaultPrice;
    return first->Missions.front().SkipPrice.Value;
}

std::vector<BankItem> ChestLogic::NextPrizes() const
{
    const EventDef* def = ChestEventDef();
    const UserEvent* event = ChestEvent();
    const EventLevelDef* level = def ? def->GetLevel(event ? event->CurrentLevelIndex : 0) : nullptr;
    if (!level) return {};
    std::vector<BankItem> prizes = level->Missions.empty() ? std::vector<BankItem>() : level->Missions.front().Rewards;
    prizes.insert(prizes.end(), level->Rewards.begin(), level->Rewards.end());
    return prizes;
}

Task<Response> ChestLogic::OpenChest()
{
    const UserEvent* event = ChestEvent();
    if (!event || event->Missions.empty()) throw std::runtime_error("The player has no star chest to open");

    const SkipEventDTO skip{
        .EventId = EventId, .LevelIndex = event->CurrentLevelIndex, .MissionId = event->Missions.front().Id};
    const Response response = co_await Caught(_eventsApi->Skip(skip));
    _eventManager->SyncUserEvent();  // also after a failure: only the answer may have been lost
    co_return response;
}
