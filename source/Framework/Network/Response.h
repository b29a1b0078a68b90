#pragma once
#include "Engine/Tasks/Task.h"
#include <cstdint>
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

class Json;

// Why the server did not do what it was asked. A fault is its refusal (too few coins, team full), with the key of a
// text for the player; everything else is trouble on the way.
class ResponseException : public std::runtime_error
{
public:
    explicit ResponseException(const std::string& content, std::string faultKey = {})
        : std::runtime_error(content), _overrideFaultKey(std::move(faultKey))
    {}
    ResponseException(int64_t statusCode, const std::string& content, int32_t grpcStatusCode,
        std::shared_ptr<const Json> decodedResponse)
        : std::runtime_error(content), StatusCode(statusCode), GrpcStatusCode(grpcStatusCode),
          DecodedResponse(std::move(decodedResponse))
    {}
    static ResponseException FromBody(int64_t statusCode, Json body);         // of an error or of a fault
    static ResponseException Fault(std::string error, std::string faultKey);  // of the game's own

    const int64_t StatusCode = -1;  // of the request; -1: there is none
    const int32_t GrpcStatusCode = -1;
    const std::shared_ptr<const Json> DecodedResponse;  // the body that came with the error, or none

    bool IsFault() const;
    std::string FaultKey() const;  // empty when there is none
    std::string ToString() const;

private:
    std::string _overrideFaultKey;
};

// Several failures of one operation.
struct AggregateException : std::runtime_error
{
    explicit AggregateException(std::vector<std::exception_ptr> inner);
    std::vector<std::exception_ptr> InnerExceptions;
};

// How a call to the server ended.
class Response
{
public:
    std::string RawResponse;                             // the server's answer
    std::shared_ptr<const ResponseException> Exception;  // none: it was done

    static Response Success(std::string response = {}) { return {std::move(response), nullptr}; }
    static Response Success(std::string response, bool decompress);  // logs and throws when it does not unpack
    static Response Error(const ResponseException& e) { return {{}, std::make_shared<const ResponseException>(e)}; }
    static Response OfflineError() { return Error(ResponseException("offline")); }

    bool IsSuccessful() const { return !Exception; }
    bool IsFault() const { return Exception && Exception->IsFault(); }
    bool IsAnswered() const { return IsSuccessful() || IsFault(); }  // else trying again may help
    std::string ErrorMessage() const { return Exception ? Exception->what() : ""; }

    // When the callback throws too, an AggregateException holds its failure and then the response's.
    void ThrowIfFaulty(const std::function<void(const Response&)>& beforeThrow = {}) const;
    void ThrowUnlessOffline() const
    {
        if (ErrorMessage() != "offline") ThrowIfFaulty();
    }
};

// The same with what was asked for. Any Response converts to it: `co_return Response::OfflineError();`.
template <class T> class ResponseOf : public Response
{
public:
    T Result{};  // as it is here after a failure or an empty answer

    ResponseOf(Response response, T result = {}) : Response(std::move(response)), Result(std::move(result)) {}
    static ResponseOf With(T result) { return {Success(), std::move(result)}; }
};

// Says what to check when an answer cannot be read.
void LogUnreadableResponse(std::string_view rawResponse);

// Awaits the call and throws its failure, if any.
template <std::derived_from<Response> R> Task<> ThrowIfFaulty(Task<R> call)
{
    R response = co_await call;
    response.ThrowIfFaulty();
}

// The opposite: a ResponseException that the call throws becomes its response.
template <std::derived_from<Response> R> Task<R> Caught(Task<R> call)
{
    try
    {
        co_return co_await std::move(call);
    }
    catch (const ResponseException& error)
    {
        co_return R(Response::Error(error));
    }
}
Task<Response> Caught(Task<> call);  // success when it ends without one
