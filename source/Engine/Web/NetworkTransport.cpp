/*
 * Carries HTTP requests over one libcurl multi handle that moves only while Poll runs. Send wraps
 * a request in a Transfer and adds it to a list. Advance lets curl work, which feeds the answer to
 * the transfer's callbacks piece by piece, and then turns finished transfers into answers in their
 * PendingAnswer. A transfer leaves the list once its answer is set or abandoned, and its
 * destructor takes it out of curl. Sockets do not use curl and are passed on to
 * ConnectOverNetwork.
 */
#include "Engine/Web/NetworkTransport.h"
#include "Engine/Base/Trim.h"
#include "Engine/Web/Socket/NetworkSocket.h"
#include <chrono>
#include <curl/curl.h>
#include <functional>
#include <list>
#include <stdexcept>

namespace
{
// One request on its way.
class Transfer
{
public:
    Transfer(CURLM* all, const WebRequest& request, std::shared_ptr<PendingAnswer> pending)
        : _all(all), _handle(curl_easy_init()), _pending(std::move(pending))
    {
        if (!_handle) throw std::bad_alloc();
        Describe(request);
        curl_easy_setopt(_handle, CURLOPT_PRIVATE, this);
        curl_easy_setopt(_handle, CURLOPT_WRITEFUNCTION, TakeText);
        curl_easy_setopt(_handle, CURLOPT_WRITEDATA, this);
        curl_easy_setopt(_handle, CURLOPT_HEADERFUNCTION, TakeHeader);
        curl_easy_setopt(_handle, CURLOPT_HEADERDATA, this);
        curl_multi_add_handle(_all, _handle);
    }
    // Curl holds this object's address for its callbacks, so it must stay where it was built; the
    // list constructs it in place and does not move it.
    Transfer(const Transfer&) = delete;
    ~Transfer()
    {
        // Curl wants a handle out of the multi handle before cleanup, and it uses the header list
        // without copying it, so the list is freed last.
        curl_multi_remove_handle(_all, _handle);
        curl_easy_cleanup(_handle);
        curl_slist_free_all(_headers);
    }

    // Abandoned transfers count too: removing one from the list is what aborts a request that
    // timed out or was cancelled.
    bool IsOver() const { return _pending->IsSet() || _pending->IsAbandoned(); }

    void Finish(CURLcode result)
    {
        // Asked before the result, because a callback that takes too little makes curl report a
        // write error, which would hide the real reason.
        if (_isTooLong) return _pending->Set(WebAnswer::None("the answer is too long"));
        if (result != CURLE_OK) return _pending->Set(WebAnswer::None(curl_easy_strerror(result)));
        // Curl writes a long through this pointer, so an int would not do. A status such as 404
        // also gets here, as curl calls it a success unless told otherwise.
        long status = 0;
        curl_easy_getinfo(_handle, CURLINFO_RESPONSE_CODE, &status);
        _answer.Status = int(status);
        _pending->Set(std::move(_answer));
    }

private:
    // Counts all header lines of an answer together, 65536 bytes, not each line.
    static constexpr size_t MaxHeaderBytes = 64 << 10;

    void Describe(const WebRequest& request)
    {
        curl_easy_setopt(_handle, CURLOPT_URL, request.Address.c_str());
        // Other schemes that curl knows, such as file, fail instead of being fetched.
        curl_easy_setopt(_handle, CURLOPT_PROTOCOLS_STR, "http,https");
        curl_easy_setopt(_handle, CURLOPT_PATH_AS_IS, 1L);  // an id of ".." stays an id
        // A proxy named in the environment is passed over for requests to this machine.
        curl_easy_setopt(_handle, CURLOPT_NOPROXY, "localhost,127.0.0.1,::1");
        curl_easy_setopt(_handle, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(_handle, CURLOPT_QUICK_EXIT, 1L);  // aborting does not wait for a name to be looked up
        curl_easy_setopt(_handle, CURLOPT_CUSTOMREQUEST, request.Method.c_str());
        if (request.Method != "GET" && request.Method != "DELETE")
        {
            // The size has to be set before the body is copied. Otherwise curl measures the body
            // up to its first zero byte and cuts it there.
            curl_easy_setopt(_handle, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.Body.size()));
            curl_easy_setopt(_handle, CURLOPT_COPYPOSTFIELDS, request.Body.c_str());
        }
        // A name with nothing after its colon makes curl leave out the header it would add itself.
        _headers = curl_slist_append(_headers, "Expect:");  // a long body goes without asking first
        for (const WebHeader& header : request.Headers)
            _headers = curl_slist_append(_headers, (header.Name + ": " + header.Value).c_str());
        curl_easy_setopt(_handle, CURLOPT_HTTPHEADER, _headers);
    }

    // Both end the transfer by taking less than they are given.
    static size_t TakeText(char* bytes, size_t, size_t count, void* context)
    {
        auto& transfer = *static_cast<Transfer*>(context);
        std::string& text = *transfer._answer.Text;
        // A text of exactly MaxText bytes, 16777216, is still taken; one byte more ends the
        // transfer.
        transfer._isTooLong = text.size() + count > WebAnswer::MaxText;
        if (transfer._isTooLong) return 0;
        text.append(bytes, count);
        return count;
    }
    static size_t TakeHeader(char* bytes, size_t, size_t count, void* context)
    {
        auto& transfer = *static_cast<Transfer*>(context);
        transfer._isTooLong = (transfer._headerBytes += count) > MaxHeaderBytes;
        if (transfer._isTooLong) return 0;
        std::string_view line(bytes, count);
        // Lines without a colon, such as "HTTP/1.1 200 OK" and the blank line at the end, are
        // passed over. When a name comes twice, SetHeader keeps the last value.
        if (size_t colon = line.find(':'); colon != line.npos)
            transfer._answer.SetHeader(
                std::string(line.substr(0, colon)), std::string(Trimmed(line.substr(colon + 1))));
        return count;
    }

    CURLM* _all;
    CURL* _handle;
    curl_slist* _headers = nullptr;
    std::shared_ptr<PendingAnswer> _pending;
    // Starts with an empty text rather than none, because TakeText appends through the optional
    // without asking whether it is filled.
    WebAnswer _answer = WebAnswer::Of(0, {});
    size_t _headerBytes = 0;
    bool _isTooLong = false;
};

class NetworkTransport final : public IWebTransport
{
public:
    explicit NetworkTransport(double patience) : _patience(patience), _all(curl_multi_init(), curl_multi_cleanup)
    {
        if (!_all) throw std::runtime_error("the network cannot be set up");
    }

    void Send(const WebRequest& request, std::shared_ptr<PendingAnswer> answer) override
    {
        _transfers.emplace_back(_all.get(), request, std::move(answer));
    }

    std::unique_ptr<ISocketPeer> Connect(const WebRequest& request, std::shared_ptr<SocketInbox> inbox) override
    {
        return ConnectOverNetwork(request, std::move(inbox), _patience);
    }

    void Poll() override
    {
        using std::chrono::steady_clock;
        const auto end = steady_clock::now() + std::chrono::duration<double>(_patience);
        // With a patience of 0 the end has come at the first check, so a frame costs one Advance.
        // With 0.05 it advances again after waits of up to 1 ms, until no transfer is left or 50
        // ms are over.
        for (Advance(); !_transfers.empty() && steady_clock::now() < end; Advance())
            curl_multi_poll(_all.get(), nullptr, 0, 1, nullptr);
    }

private:
    void Advance()
    {
        // Abandoned transfers go first, so that curl spends no more work on them.
        _transfers.remove_if(std::mem_fn(&Transfer::IsOver));
        if (_transfers.empty()) return;
        int left = 0;
        curl_multi_perform(_all.get(), &left);
        // A message is no longer valid once its handle is removed, so Finish only stores the
        // answer and the transfers are destroyed after the loop.
        while (CURLMsg* message = curl_multi_info_read(_all.get(), &left))
        {
            Transfer* transfer = nullptr;
            curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
            transfer->Finish(message->data.result);
        }
        _transfers.remove_if(std::mem_fn(&Transfer::IsOver));
    }

    double _patience;
    std::unique_ptr<CURLM, decltype(&curl_multi_cleanup)> _all;
    // Declared after _all and so destroyed before it, since each transfer still removes itself
    // from the multi handle.
    std::list<Transfer> _transfers;
};
}  // namespace

std::unique_ptr<IWebTransport> MakeNetworkTransport(double patience)
{
    return std::make_unique<NetworkTransport>(patience);
}
