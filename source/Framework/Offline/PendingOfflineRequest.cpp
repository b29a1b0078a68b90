#include "Framework/Offline/PendingOfflineRequest.h"
#include "Engine/Data/Fields.h"

void PendingOfflineRequest::Fields(FieldList& f)
{
    f("Func", Func);
    if (Document) BasedOn = Document->Version;
    if (Document) f("DTO", std::as_const(*Document));
    else f("DTO", DTO);
    f("Index", Index)("Type", Type)("Id", Stamp.Id)("MadeAt", Stamp.MadeAt);
    f("OnlyAfter", OnlyAfter)("Record", Record)("BasedOn", BasedOn);
}
