#pragma once

#include "localserver/HttpService.h"

#include <map>
#include <mutex>
#include <vector>

struct evp_pkey_st;

namespace LocalServer {

// Serves files over HTTP on this machine, as a content host does: each with a version, a checksum, and a
// signature by a key that the server makes for itself. For any thread.
class ContentServer {
public:
    // Port 0 takes any that is free.
    explicit ContentServer(int port = 0);

    int Port() const { return _service.Port(); }

    // Where the files are; ends with a slash.
    std::string Url() const { return _service.Url() + "/"; }

    // What signatures are checked with: an RSA key in its XML form.
    std::string PublicKey() const;

    // Serves a file from now on, at a path without a slash in front.
    void Publish(const std::string& path, std::string content);

    // The same with content that may change: it is written anew each time that somebody asks for it.
    void Publish(const std::string& path, std::function<std::string()> write);

    // What has been asked for so far, as in "GET news.json".
    std::vector<std::string> Requests() const;

private:
    struct File {
        std::string Content;
        std::string Checksum;
        std::string Signature;
        // None for content that stays.
        std::function<std::string()> Write;
    };

    void Answer(const httplib::Request& request, httplib::Response& response);
    void Update(File& file, std::string content) const;
    std::string Sign(const std::string& content) const;

    const std::unique_ptr<evp_pkey_st, void (*)(evp_pkey_st*)> _key;
    mutable std::mutex _lock;
    std::map<std::string, File> _files;
    std::vector<std::string> _requests;
    // Ends first.
    const HttpService _service;
};

}
