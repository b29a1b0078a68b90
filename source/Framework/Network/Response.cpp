#include "Framework/Network/Response.h"
#include "Engine/Base/Format.h"
#include "Engine/Data/Json.h"

bool ResponseException::IsFault() const { return DecodedResponse && DecodedResponse->Find("IsFault"); }

std::string ResponseException::FaultKey() const
{
    if (!_overrideFaultKey.empty() || !DecodedResponse) return _overrideFaultKey;
    const Json& key = (*DecodedResponse)["FaultKey"];
    return key.IsText() ? key.AsText() : key.IsNull() ? std::string() : key.Text();
}

std::string ResponseException::ToString() const
{
    return Format("ResponseException(StatusCode={0}, Message='{1}', GrpcStatusCode={2}, Response: {3})", StatusCode,
        what(), GrpcStatusCode, DecodedResponse ? DecodedResponse->Text() : std::string());
}
