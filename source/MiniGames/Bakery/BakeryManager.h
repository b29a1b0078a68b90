#pragma once
#include "MiniGames/Arcade/MiniGameBehaviour.h"
#include "MiniGames/Bakery/BakeryData.h"

class BakeryTutorial;
class BreadPlace;
class Customer;
class Kneader;
class ObjectPooler;
class Oven;
class Scrivo;
enum class BreadState : uint8_t;

// A kitchen game: knead, bake, and serve each customer in time. This is the shop's side of it: who comes when, the
// score, and the end of a run.
class BakeryManager : public MiniGameBehaviour
{
public:
    // What the kitchen asks for and tells. A new bread flies in from where it was made.
    void PutBread(BreadPlace& place, BreadState state, Vector3 from);
    bool InstantiateBread(BreadState state, Vector3 from);  // out of an oven; false when every plate is occupied
    void OnKneaderClicked();
    void OnAddDough(const Oven& oven);
    void OnCooked(Oven& oven);
    void OnBurned();

    // Called by the customers.
    void CustomerSatisfied(const CustomerData& customer);
    void SetLost();

    void Retry() override;
    void Started() override;
    void Fields(FieldList& f) override;

private:
    Task<> ServeFirstCustomer(Vector3 bread);
    Task<> RunQueue();
    Task<> CloseShop();
    Customer& AddCustomer(const CustomerData& data);
    void ChangeScore(int by);
    void StopKitchen();

    AssetRef<BakeryData> _data;
    Ref<Kneader> _kneader;
    std::vector<Ref<Oven>> _ovens;
    std::vector<Ref<BreadPlace>> _placements;  // in the order in which the ovens fill them
    Ref<ObjectPooler> _breads;
    AssetRef<Template> _customerPrefab;
    Ref<SceneObject> _customersParent;  // its children are the spots at the counter
    Ref<Scrivo> _rewardText, _remainText;
    Ref<BakeryTutorial> _tutorial;
    Ref<SceneObject> _soldOut;  // shown when nobody is left to serve
    Ref<Button> _btnLeave;

    CancelSource _run;  // cancelled when the run is lost
    size_t _customersSoFar = 0;
    Motion _scoreBeat;
};
