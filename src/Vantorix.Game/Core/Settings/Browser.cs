using System.ComponentModel;
using System.Diagnostics;

namespace Vantorix.Game;

/// <summary>Opens web pages in the player's browser.</summary>
static class Browser
{
    /// <summary>
    /// Opens a page. Does nothing in a run without a window, or if the address belongs to no web page.
    /// </summary>
    public static void Open(string address)
    {
        if (
            World.IsHeadless
            || !Uri.TryCreate(address, UriKind.Absolute, out Uri? page)
            || page.Scheme is not ("https" or "http")
        )
            return;
        try
        {
            Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true });
        }
        catch (Exception error) when (error is Win32Exception or InvalidOperationException)
        {
            Log.Warning($"Cannot open {page} in a browser: {error.Message}");
        }
    }
}
