namespace Vantorix.Game;

/// <summary>Reads values from the command line.</summary>
public static class StartupArguments
{
    static string[]? ownArguments;

    static string[] OwnArguments => ownArguments ??= Environment.GetCommandLineArgs();

    /// <summary>
    /// Returns the argument that follows <paramref name="parameter"/>, or null. If the parameter is repeated, the last
    /// one counts.
    /// </summary>
    /// <param name="args">By default the arguments of this process.</param>
    public static string? GetText(string parameter, string[]? args = null)
    {
        args ??= OwnArguments;
        for (int i = args.Length - 2; i >= 0; i--)
        {
            if (args[i] == parameter)
                return args[i + 1];
        }
        return null;
    }

    /// <summary>Returns -1 if the parameter is missing, and 0 if its value is no number.</summary>
    /// <param name="args">By default the arguments of this process.</param>
    public static int GetNumber(string parameter, string[]? args = null)
    {
        if (GetText(parameter, args) is not { Length: > 0 } text)
            return -1;
        return int.TryParse(text, out int value) ? value : 0;
    }
}
