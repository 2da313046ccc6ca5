using System.Net;

namespace Vantorix.Server;

/// <summary>A page for the server's owner. Its tables are built within a turn.</summary>
/// <param name="Sheets">
/// Builds the tables. Its argument returns a query parameter by name, or an empty text if it is missing.
/// </param>
/// <param name="SearchParameter">
/// Name of the query parameter for which the page has an input field, if any. <paramref name="Hint"/> is the field's
/// placeholder.
/// </param>
sealed record OwnerPage(
    string Path,
    string Title,
    Func<Func<string, string>, IEnumerable<PageTable>> Sheets,
    string SearchParameter = "",
    string Hint = ""
)
{
    static readonly string Style = ReadStyle();

    /// <summary>Text written by players cannot run as script here, whatever it contains.</summary>
    const string Policy =
        "default-src 'none'; style-src 'unsafe-inline'; form-action 'self'; frame-ancestors 'none'; base-uri 'none'";

    static string ReadStyle()
    {
        using StreamReader text = new(typeof(OwnerPage).Assembly.GetManifestResourceStream("page.css")!);
        return text.ReadToEnd();
    }

    public IResult Show(HttpRequest request, IReadOnlyCollection<PageTable> sheets, IEnumerable<OwnerPage> pages)
    {
        if (!request.Headers.Accept.ToString().Contains("text/html", StringComparison.Ordinal))
            return Results.Text(string.Join('\n', sheets.Select(static sheet => sheet.ToText())));
        IHeaderDictionary headers = request.HttpContext.Response.Headers;
        headers.ContentSecurityPolicy = Policy;
        headers.CacheControl = "no-store";
        headers["Referrer-Policy"] = "no-referrer";
        string links = string.Concat(
            pages.Select(page => $"<a href=\"{page.Path}\"{(page == this ? " class=here" : "")}>{page.Title}</a>")
        );
        string field =
            SearchParameter == ""
                ? ""
                : $"<section><form><input name=\"{SearchParameter}\" value=\"{WebUtility.HtmlEncode(request.Query[SearchParameter])}\" placeholder=\"{Hint}\" autofocus><button>Search</button></form></section>";
        return Results.Content(
            $"""
            <!doctype html><html lang=en><meta charset=utf-8><meta name=viewport content="width=device-width"><title>Vantorix · {Title}</title><style>{Style}</style>
            <header><h1>Vantorix</h1><nav>{links}</nav></header><main>{field}{string.Concat(
                sheets.Select(static sheet => sheet.ToHtml())
            )}</main></html>
            """,
            "text/html; charset=utf-8"
        );
    }
}
