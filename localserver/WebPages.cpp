#include "localserver/WebPages.h"

#include <array>
#include <fmt/format.h>
#include <httplib.h>

namespace LocalServer {

namespace {

struct Page {
    std::string_view Path;
    std::string_view Title;
    std::string_view Text;
};

constexpr std::array Pages = {
    Page{"/terms", "Terms of service",
        "The town is yours to walk in. Be kind to those whom you meet there, and keep your password to "
        "yourself."},
    Page{"/privacy", "Privacy policy",
        "This town stands on your own computer. What it knows of you lies in the game's data folder, and "
        "leaves it for nobody."},
    Page{"/privacy-delete", "Delete your account",
        "Quit the game and remove the folder \"servers\" from its data folder: with it goes everything that "
        "the town knows of you."},
    Page{"/support", "Help",
        "Walk with W, A, S and D, jump with Space, and look around by dragging the mouse. Tap a thing to use "
        "it; hold it to see all that can be done there."},
    Page{"/store/apps/details", "The app store",
        "Elsewhere, this would be the page of the app that you have asked for. Here, on your own computer, "
        "there is nothing to install and nothing to pay."},
};

void Answer(const httplib::Request& request, httplib::Response& response) {
    const auto page = std::ranges::find(Pages, std::string_view(request.path), &Page::Path);
    if (request.method != "GET" || page == Pages.end()) {
        response.status = 404;
        return;
    }
    response.set_content(fmt::format(R"(<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>{0}</title>
<style>body {{ max-width: 34em; margin: 4em auto; padding: 0 1em; font: 1.1em/1.6 sans-serif;
    color: #3e3440; background: #faf6ee }} h1 {{ color: #d66a4a }}</style>
<h1>{0}</h1>
<p>{1}</p>
</html>
)",
                             page->Title, page->Text),
        "text/html; charset=utf-8");
}

}

WebPages::WebPages()
    : _service(0, Answer) {}

}
