#include "Framework/Prize/PendingPrizeDTO.h"
#include "Engine/Data/Fields.h"

void PrizeDTO::Fields(FieldList& f) { f("Rewards", Rewards); }
void PendingPrizeDTO::Fields(FieldList& f) { f("Id", Id)("Prize", Prize); }
