#pragma once

#include "localserver/HttpService.h"

#include <map>
#include <mutex>
#include <vector>

struct evp_pkey_st;

namespace LocalServer {

// Serves files over HTTP on this machine, as a content host does: each with a version, a checksum and a
// signature. The server makes the signing key itself. Thread-safe.
class ContentServer {
public:
    // Port 0 picks a free one.
    explicit ContentServer(int port = 0);

    int Port() const { return _service.Port(); }

    // The address of the files. It ends with a slash.
    std::string Url() const { return _service.Url() + "/"; }

    // The public key that verifies the signatures: an RSA key as XML.
    std::string PublicKey() const;

    // Serves a file at this path, which begins without a slash.
    void Publish(const std::string& path, std::string content);

    // Serves a file whose content may change: each request calls the function, and other files are served
    // meanwhile.
    void Publish(const std::string& path, std::function<std::string()> write);

    // All requests so far, as in "GET news.json".
    std::vector<std::string> Requests() const;

private:
    struct File {
        std::string Content;
        std::string Checksum;
        std::string Signature;
        // Returns the current content. None if the content is fixed.
        std::function<std::string()> Write;
    };

    void Answer(const httplib::Request& request, httplib::Response& response);
    void Update(File& file, std::string content) const;
    std::string Sign(const std::string& content) const;

    const std::unique_ptr<evp_pkey_st, void (*)(evp_pkey_st*)> _key;
    mutable std::mutex _lock;
    std::map<std::string, File> _files;
    std::vector<std::string> _requests;
    // Declared last, so that it stops before anything that its handler uses is destroyed.
    const HttpService _service;
};

}
