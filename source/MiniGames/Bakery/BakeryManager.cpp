#include "MiniGames/Bakery/BakeryManager.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Group.h"
#include "MiniGames/Arcade/ObjectPooler.h"
#include "MiniGames/Bakery/BakeryTutorial.h"
#include "MiniGames/Bakery/Bread.h"
#include "MiniGames/Bakery/BreadPlace.h"
#include "MiniGames/Bakery/Customer.h"
#include "MiniGames/Bakery/Kneader.h"
#include "MiniGames/Bakery/Oven.h"

void BakeryManager::Fields(FieldList& f)
{
    MiniGameBehaviour::Fields(f);
    f.FIELDS(_kneader, _breads, _tutorial, _soldOut, _btnLeave);
    f("Data", _data)("Ovens", _ovens)("Placements", _placements)("CustomerPrefab", _customerPrefab);
    f("CustomersParent", _customersParent)("RewardText", _rewardText)("RemainText", _remainText);
}

void BakeryManager::Started()
{
    _rewardText->SetText("0");
    _remainText->SetText(std::to_string(_data->Customers.size()));
    _tutorial->ShowTap(BakeryTutorial::Step::Knead, _kneader->Owner().Position());
}

// ---- the kitchen ----

void BakeryManager::PutBread(BreadPlace& place, BreadState state, Vector3 from)
{
    _breads->GetObject(Bread::Tag).Get<Bread>().Spawn(place, state, from);
}

bool BakeryManager::InstantiateBread(BreadState state, Vector3 from)
{
    const auto free = std::ranges::find_if(_placements, [](const Ref<BreadPlace>& place) { return !place->Occupied; });
    const bool isPlaced = free != _placements.end();
    if (_tutorial->Current() == BakeryTutorial::Step::TakeOut)
        ServeFirstCustomer((isPlaced ? *free : _placements.front())->Position()).Forget();
    if (isPlaced) PutBread(**free, state, from);
    return isPlaced;
}

void BakeryManager::OnKneaderClicked()
{
    if (_tutorial->Current() != BakeryTutorial::Step::Knead) return;
    const Vector3 oven = _ovens.front()->Owner().Position();
    _tutorial->ShowDrag(BakeryTutorial::Step::Bake, _kneader->DoughPlace().Position(), oven);
}

void BakeryManager::OnAddDough(const Oven& oven)
{
    if (_tutorial->Current() == BakeryTutorial::Step::Bake) _tutorial->ShowWaiting(oven).Forget();
}

void BakeryManager::OnCooked(Oven& oven)
{
    if (_tutorial->Current() != BakeryTutorial::Step::Bake) return;
    _tutorial->ShowTap(BakeryTutorial::Step::TakeOut, oven.Owner().Position());
    oven.CancelAnimation();  // the first bread cannot burn
}

void BakeryManager::OnBurned() { ChangeScore(-_data->Penalty); }

void BakeryManager::StopKitchen()
{
    _kneader->Stop();
    for (const Ref<Oven>& oven : _ovens) oven->CancelAnimation();
    for (Bread* bread : _breads->Owner().AllInChildren<Bread>())
        if (bread->IsActive()) bread->BackToPool();
}

// ---- the customers ----

Task<> BakeryManager::ServeFirstCustomer(Vector3 bread)
{
    const Ref<Customer> customer = AddCustomer({.OrderCount = 1, .WaitDuration = 100});
    _tutorial->ShowDrag(BakeryTutorial::Step::Serve, bread, customer->Owner().Position());
    const CancelSource running(_run.Token(), Life());
    co_await WaitUntil([customer] { return !customer || !customer->IsWaiting(); }, running.Token());
    _tutorial->End();
    co_await WaitUntil([customer] { return !customer; }, running.Token());
    co_await RunQueue();
}

Task<> BakeryManager::RunQueue()
{
    const CancelSource running(_run.Token(), Life());
    std::vector<CustomerData> coming = _data->Customers;
    std::erase_if(coming, [](const CustomerData& customer) { return customer.AppearanceTime < 1; });
    std::ranges::stable_sort(coming, {}, &CustomerData::AppearanceTime);

    const FrameLoop& loop = Memory()->Loop();
    const double clockStart = loop.Time() + 1;
    size_t remaining = coming.size();
    _remainText->SetText(std::to_string(remaining));
    for (const CustomerData& customer : coming)
    {
        co_await DelayIfAny(clockStart + customer.AppearanceTime - loop.Time(), running.Token());
        AddCustomer(customer);
        _remainText->SetText(std::to_string(--remaining));
    }
    co_await WaitWhile([this] { return _customersParent->FindInChildren<Customer>() != nullptr; }, running.Token());
    co_await CloseShop();
}

Customer& BakeryManager::AddCustomer(const CustomerData& data)
{
    auto crowd = [](const SceneObject* spot) { return spot->Children().size(); };
    SceneObject& spot = *std::ranges::min(_customersParent->Children(), {}, crowd);
    auto& customer = _customerPrefab->Copy(Owner().In(), spot).Get<Customer>();
    customer.Order(*this, data, _customersSoFar++);
    return customer;
}

void BakeryManager::CustomerSatisfied(const CustomerData& customer)
{
    ChangeScore(customer.OrderCount * _data->RewardPerBread);
}

void BakeryManager::ChangeScore(int by)
{
    AddScore(by);
    _rewardText->SetText(std::to_string(Record));
    _scoreBeat.Complete();
    _scoreBeat = Punch(*_rewardText->Owner().Parent(), Property::Scale, {0.2f, 0.2f, 0}, 0.4, 6);
}

// ---- the end of a run ----

Task<> BakeryManager::CloseShop()
{
    EarnPrize();
    StopKitchen();
    _soldOut->SetActive(true);
    co_await _btnLeave->NextClick(Life());
    Fade(_soldOut->Get<Group>(), 0, 0.2);
    co_await PlayWin();
}

void BakeryManager::SetLost()
{
    if (_run.IsCancelled()) return;
    _run.Cancel();
    _tutorial->End();
    StopKitchen();
    PlayLost().Forget();
}

void BakeryManager::Retry()
{
    MiniGameBehaviour::Retry();
    _run.Cancel();
    _run.Renew();
    _rewardText->SetText("0");
    for (Customer* customer : _customersParent->AllInChildren<Customer>()) customer->Owner().DestroyNow();
    for (const Ref<Oven>& oven : _ovens) oven->OnRetry();
    RunQueue().Forget();
}
