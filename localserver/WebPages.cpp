#include "localserver/WebPages.h"

#include <array>
#include <fmt/format.h>
#include <httplib.h>

namespace LocalServer {

namespace {

struct Words {
    std::string_view Title;
    std::string_view Text;
};

struct Page {
    std::string_view Path;
    Words English;
    Words Portuguese;
};

constexpr std::array Pages = {
    Page{"/terms",
        {"Terms of service", "The town is yours to walk in. Be kind to those whom you meet there, and keep "
                             "your password to yourself."},
        {"Termos de serviço", "A cidade é sua para passear. Seja gentil com quem você encontrar nela e não "
                              "conte sua senha a ninguém."}},
    Page{"/privacy",
        {"Privacy policy", "This town stands on your own computer. What it knows about you stays in the "
                           "game's data folder. Nobody else gets it."},
        {"Política de privacidade", "Esta cidade fica no seu próprio computador. O que ela sabe de você está "
                                    "na pasta de dados do jogo e não sai de lá."}},
    Page{"/privacy-delete",
        {"Delete your account", "Quit the game and remove the folder \"servers\" from its data folder: with "
                                "it goes everything that the town knows about you."},
        {"Excluir sua conta", "Saia do jogo e apague a pasta \"servers\" da pasta de dados dele: com ela vai "
                              "embora tudo o que a cidade sabe de você."}},
    Page{"/support",
        {"Help",
            "Walk with W, A, S and D, jump with Space, and look around by dragging the mouse. On a "
            "phone, walk with your left thumb and look around with your right one. Tap a thing to use it; "
            "hold it to see all that can be done there."},
        {"Ajuda",
            "Ande com W, A, S e D, pule com Espaço e arraste o mouse para olhar em volta. No celular, "
            "ande com o polegar esquerdo e olhe em volta com o direito. Toque em uma coisa para usá-la; "
            "segure para ver tudo o que dá para fazer ali."}},
    Page{"/store/apps/details",
        {"The app store", "Elsewhere, this would be the page of the app that you have asked for. Here, on "
                          "your own computer, there is nothing to install and nothing to pay."},
        {"A loja de aplicativos", "Em outro lugar, esta seria a página do aplicativo que você pediu. Aqui, "
                                  "no seu computador, não há nada para instalar nem para pagar."}},
};

void Answer(const httplib::Request& request, httplib::Response& response) {
    const auto page = std::ranges::find(Pages, std::string_view(request.path), &Page::Path);
    if (request.method != "GET" || page == Pages.end()) {
        response.status = 404;
        return;
    }
    const bool isPortuguese = request.get_header_value("Accept-Language").starts_with("pt");
    const Words& words = isPortuguese ? page->Portuguese : page->English;
    response.set_content(fmt::format(R"(<!doctype html>
<html lang="{2}">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>{0}</title>
<style>body {{ max-width: 34em; margin: 4em auto; padding: 0 1em; font: 1.1em/1.6 sans-serif;
    color: #3e3440; background: #faf6ee }} h1 {{ color: #d66a4a }}</style>
<h1>{0}</h1>
<p>{1}</p>
</html>
)",
                             words.Title, words.Text, isPortuguese ? "pt-BR" : "en"),
        "text/html; charset=utf-8");
}

}

WebPages::WebPages()
    : _service(0, Answer) {}

}
