using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Server;

/// <summary>
/// Lets the owner's browser read the pages, because it cannot send the owner's key. Opening a page in the server's folder logs the browser in. The
/// cookie allows reading only, because other web pages can send requests through the same browser.
/// </summary>
public sealed class PagesKey
{
    const string File = "pages.html", Cookie = "vantorix-pages", Field = "key";

    readonly string key = RandomNumberGenerator.GetHexString(64, lowercase: true);

    public void Lay(string folder, int port) => OwnFile.Write(Path.Combine(folder, File), $"""
        <!doctype html><meta charset=utf-8><title>Vantorix</title>
        <form method=post action="http://localhost:{port}{Doors.Pages}"><input type=hidden name={Field} value={key}><button>To the pages of this server</button></form>
        <script>document.forms[0].submit()</script>
        """);

    public bool IsIn(HttpRequest asked) => Is(asked.Cookies[Cookie]);

    bool Is(string? told) => CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(told ?? ""), Encoding.UTF8.GetBytes(key));

    public static IResult Refuse() => Results.Text($"These pages are for the owner of the server. Open {File}, which lies in its folder; it is made anew at each start.", statusCode: StatusCodes.Status403Forbidden);

    public async Task<IResult> LetIn(HttpContext context)
    {
        if (!context.Request.HasFormContentType || !Is((await context.Request.ReadFormAsync().ConfigureAwait(false))[Field]))
            return Refuse();
        context.Response.Cookies.Append(Cookie, key, new() { HttpOnly = true, SameSite = SameSiteMode.Lax });
        return Results.Redirect(Doors.Days);
    }
}
