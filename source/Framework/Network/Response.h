#pragma once
#include "Engine/Base/Errors.h"
#include <cstdint>
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>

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

    const int64_t StatusCode = -1;  // of the request; -1: there is none
    const int32_t GrpcStatusCode = -1;
    const std::shared_ptr<const Json> DecodedResponse;  // the body that came with the error, or none

    bool IsFault() const;
    std::string FaultKey() const;  // empty when there is none
    std::string ToString() const;

private:
    std::string _overrideFaultKey;
};

// How a call to the server ended.
class Response
{
public:
    std::string RawResponse;                             // the server's answer
    std::shared_ptr<const ResponseException> Exception;  // none: it was done

    static Response Success(std::string response = {}) { return {std::move(response), nullptr}; }
    static Response Error(const ResponseException& e) { return {{}, std::make_shared<const ResponseException>(e)}; }
    static Response OfflineError() { return Error(ResponseException("offline")); }

    bool IsSuccessful() const { return !Exception; }
    std::string ErrorMessage() const { return Exception ? Exception->what() : ""; }
    void ThrowIfFaulty() const
    {
        if (Exception) throw ResponseException(*Exception);
    }
};

// The same with what was asked for.
template <class T> class ResponseOf : public Response
{
public:
    T Result{};

    ResponseOf(Response response, T result = {}) : Response(std::move(response)), Result(std::move(result)) {}
};
