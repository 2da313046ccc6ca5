using System.Net;

namespace Vantorix.Server;

/// <summary>
/// A page for the server's operator. Its tables show stored data, so they are built in a turn (<see
/// cref="TurnQueue"/>).
/// </summary>
/// <param name="CreateTables">
/// Builds the tables. Its argument returns a query parameter by name, or an empty text if it is missing.
/// </param>
/// <param name="SearchParameter">Name of the query parameter for which the page has an input field, if any.</param>
/// <param name="Hint">What the input field shows while it is empty.</param>
sealed record OperatorPage(
    string Path,
    string Title,
    Func<Func<string, string>, IEnumerable<PageTable>> CreateTables,
    string SearchParameter = "",
    string Hint = ""
)
{
    static readonly string Style = ReadStyle();

    /// <summary>
    /// Forbids browsers to run scripts on these pages, because they show texts that players have written.
    /// </summary>
    const string ContentSecurityPolicy =
        "default-src 'none'; style-src 'unsafe-inline'; form-action 'self'; frame-ancestors 'none'; base-uri 'none'";

    static string ReadStyle()
    {
        using StreamReader text = new(typeof(OperatorPage).Assembly.GetManifestResourceStream("page.css")!);
        return text.ReadToEnd();
    }

    /// <summary>Shows the tables as a web page in a browser, and as plain text elsewhere.</summary>
    /// <param name="pages">All pages, for the links at the top.</param>
    public IResult Render(HttpRequest request, IReadOnlyCollection<PageTable> tables, IEnumerable<OperatorPage> pages)
    {
        bool isBrowser = request.Headers.Accept.ToString().Contains("text/html", StringComparison.Ordinal);
        if (!isBrowser)
            return Results.Text(string.Join('\n', tables.Select(static table => table.ToText())));
        IHeaderDictionary headers = request.HttpContext.Response.Headers;
        headers.ContentSecurityPolicy = ContentSecurityPolicy;
        headers.CacheControl = "no-store";
        headers["Referrer-Policy"] = "no-referrer";
        string head =
            "<meta charset=utf-8><meta name=viewport content=\"width=device-width\">"
            + $"<title>Vantorix · {Title}</title><style>{Style}</style>";
        string links = string.Concat(pages.Select(RenderLink));
        string searchField = SearchParameter == "" ? "" : RenderSearchField(request.Query[SearchParameter]);
        string content = string.Concat(tables.Select(static table => table.ToHtml()));
        return Results.Content(
            $"""
            <!doctype html><html lang=en>{head}
            <header><h1>Vantorix</h1><nav>{links}</nav></header><main>{searchField}{content}</main></html>
            """,
            "text/html; charset=utf-8"
        );
    }

    string RenderLink(OperatorPage page)
    {
        string attribute = page == this ? " class=here" : "";
        return $"<a href=\"{page.Path}\"{attribute}>{page.Title}</a>";
    }

    string RenderSearchField(string? searched)
    {
        string value = WebUtility.HtmlEncode(searched) ?? "";
        string input = $"<input name=\"{SearchParameter}\" value=\"{value}\" placeholder=\"{Hint}\" autofocus>";
        return $"<section><form>{input}<button>Search</button></form></section>";
    }
}
