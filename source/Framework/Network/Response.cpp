#include "Framework/Network/Response.h"
#include "Engine/Base/Log.h"
#include "Engine/Base/ParseNumber.h"
#include "Engine/Data/Json.h"
#include "Framework/Utility/GZip.h"

namespace
{
std::string PlainTextOf(const Json& value)
{
    return value.IsText() ? value.AsText() : value.IsNull() ? std::string() : value.Text();
}

int32_t ErrorCodeOf(const Json& body)
{
    const Json* code = body.Find("code");
    if (!code) return -1;
    return ParseNumber<int32_t>(PlainTextOf(*code)).value_or(0);
}

std::string DescribeAll(const std::vector<std::exception_ptr>& errors)
{
    std::string text;
    for (const std::exception_ptr& error : errors) text += (text.empty() ? "" : "; ") + Describe(error);
    return text;
}
}  // namespace

ResponseException ResponseException::FromBody(int64_t statusCode, Json body)
{
    auto kept = std::make_shared<const Json>(std::move(body));
    return {statusCode, PlainTextOf((*kept)[kept->Find("IsFault") ? "Error" : "message"]), ErrorCodeOf(*kept), kept};
}

ResponseException ResponseException::Fault(std::string error, std::string faultKey)
{
    return FromBody(-1, Json::Object{{"IsFault", true}, {"Error", error}, {"FaultKey", faultKey}});
}

bool ResponseException::IsFault() const { return DecodedResponse && DecodedResponse->Find("IsFault"); }

std::string ResponseException::FaultKey() const
{
    if (!_overrideFaultKey.empty() || !DecodedResponse) return _overrideFaultKey;
    return PlainTextOf((*DecodedResponse)["FaultKey"]);
}

std::string ResponseException::ToString() const
{
    return Format("ResponseException(StatusCode={0}, Message='{1}', GrpcStatusCode={2}, Response: {3})", StatusCode,
        what(), GrpcStatusCode, DecodedResponse ? DecodedResponse->Text() : std::string());
}

AggregateException::AggregateException(std::vector<std::exception_ptr> inner)
    : std::runtime_error(DescribeAll(inner)), InnerExceptions(std::move(inner))
{}

Response Response::Success(std::string response, bool decompress)
{
    if (!decompress) return Success(std::move(response));
    try
    {
        return Success(GZip::Unzip(response));
    }
    catch (const std::exception&)
    {
        LogUnreadableResponse(response);
        throw;
    }
}

void Response::ThrowIfFaulty(const std::function<void(const Response&)>& beforeThrow) const
{
    if (!Exception) return;
    try
    {
        if (beforeThrow) beforeThrow(*this);
    }
    catch (const std::exception&)
    {
        throw AggregateException({std::current_exception(), std::make_exception_ptr(*Exception)});
    }
    throw ResponseException(*Exception);
}

void LogUnreadableResponse(std::string_view rawResponse)
{
    constexpr size_t MaxQuoted = 2000;  // an answer may have megabytes
    Log::Error("Failed to deserialize response. Here is a list of things that you can check:\n"
               "\t- Make sure this request uses the same data transfer object (DTO) on client and server.\n"
               "\t- Make sure compression settings are the same between client and server.\n"
               "Response: {0}",
        std::string(rawResponse.substr(0, MaxQuoted)));
}

Task<Response> Caught(Task<> call)
{
    try
    {
        co_await call;
        co_return Response::Success();
    }
    catch (const ResponseException& error)
    {
        co_return Response::Error(error);
    }
}
