namespace Vantorix.Game;

/// <summary>The version of this release: major.minor, with one digit after the point.</summary>
public static class AppVersion
{
    public const string Text = "1.0";
}
