using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Server;

/// <summary>
/// Lets the operator read his pages in a browser, which cannot send the <see cref="OperatorKey"/>. Instead, he opens a
/// file in the server's folder, which logs the browser in with a key of its own. This key only allows him to read,
/// because other web pages can send requests through the same browser.
/// </summary>
public sealed class PagesLogin
{
    const string LoginPageFile = "pages.html";
    const string CookieName = "vantorix-pages";
    const string KeyField = "key";

    readonly string key = RandomNumberGenerator.GetHexString(64, lowercase: true);

    /// <summary>Writes the file that logs a browser in as soon as it is opened.</summary>
    public void WriteLoginPage(string folder, int port) =>
        PrivateFile.Write(
            Path.Combine(folder, LoginPageFile),
            $"""
            <!doctype html><meta charset=utf-8><title>Vantorix</title>
            <form method=post action="http://localhost:{port}{ServerEndpoints.OperatorPages}"><input type=hidden name={KeyField} value={key}><button>Open the statistics</button></form>
            <script>document.forms[0].submit()</script>
            """
        );

    public bool IsLoggedIn(HttpRequest request) => IsKey(request.Cookies[CookieName]);

    bool IsKey(string? text) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(text ?? ""), Encoding.UTF8.GetBytes(key));

    public static IResult Refuse() =>
        Results.Text(
            $"Only the server's owner can see these pages. Open {LoginPageFile} in the server's data folder; each start of the server replaces this file.",
            statusCode: StatusCodes.Status403Forbidden
        );

    public async Task<IResult> LogIn(HttpContext context)
    {
        if (!context.Request.HasFormContentType)
            return Refuse();
        IFormCollection form = await context.Request.ReadFormAsync().ConfigureAwait(false);
        if (!IsKey(form[KeyField]))
            return Refuse();
        context.Response.Cookies.Append(CookieName, key, new() { HttpOnly = true, SameSite = SameSiteMode.Lax });
        return Results.Redirect(ServerEndpoints.DaysPage);
    }
}
