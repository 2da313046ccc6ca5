using System.Collections;
using System.Diagnostics;
using System.Globalization;
using System.Numerics;

namespace Vantorix.Desktop;

/// <summary>
/// Plays the game from a text file with one command per line. The first command that fails ends the run.
/// <para>
/// Each command is a routine that waits for the next update with "yield return null". A routine can also return another
/// one, which is then run to its end first.
/// </para>
/// </summary>
public sealed class ScriptRunner
{
    const int UpdatesPerSecond = 60;

    /// <summary>
    /// Real seconds that must pass before a timeout, however fast this game runs. The server and other players need
    /// their time.
    /// </summary>
    const double MinRealTimeout = 30;

    readonly IScriptedPlayer player;

    /// <summary>The routines that the script is in. Each of them continues once those above it are done.</summary>
    readonly Stack<IEnumerator> steps = new();

    /// <summary>The current line of the script, for error messages.</summary>
    string line = "";
    int lineNumber;

    /// <summary>Seconds of the game to wait for something before the run fails.</summary>
    float timeout = 30;

    public ScriptRunner(IEnumerable<string> script, IScriptedPlayer player)
    {
        this.player = player;
        steps.Push(RunLines(script));
    }

    /// <summary>Updates per drawn frame.</summary>
    public int UpdatesPerFrame { get; private set; } = 1;

    public bool IsDone { get; private set; }

    /// <summary>The script line that failed and the reason, or null.</summary>
    public string? Failure { get; private set; }

    /// <summary>Called before every update.</summary>
    public void Advance()
    {
        if (IsDone)
            return;
        try
        {
            while (steps.TryPeek(out IEnumerator? current))
            {
                if (!current.MoveNext())
                    steps.Pop();
                else if (current.Current is IEnumerator nested)
                    steps.Push(nested);
                else
                    return;
            }
        }
        catch (ScriptException error)
        {
            Failure = $"line {lineNumber}: {line}: {error.Message}";
        }
        IsDone = true;
    }

    IEnumerator RunLines(IEnumerable<string> script)
    {
        foreach (string rawLine in script)
        {
            lineNumber++;
            line = rawLine.Trim();
            bool isComment = line.StartsWith('#');
            if (line != "" && !isComment)
                yield return RunCommand(line.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        }
    }

    IEnumerator RunCommand(string[] words)
    {
        string rest = string.Join(' ', words[1..]);
        return words[0] switch
        {
            // Wait for a scene, for an object to appear or vanish, for a condition, or for some seconds.
            "scene" => WaitUntil(() => Scenes.ActiveName == rest, () => $"the scene is still \"{Scenes.ActiveName}\""),
            "until" => WaitUntil(() => GameObject.Find(rest) != null, "it did not appear"),
            "gone" => WaitUntil(() => GameObject.Find(rest) == null, "it is still there"),
            "await" => WaitUntilExpected(words),
            "wait" => WaitSeconds(ParseNumber(rest)),
            // Set the timeout of these commands.
            "patience" => RunOnce(() => timeout = ParseNumber(rest)),
            // Use the mouse and the keyboard.
            "tap" => Tap(words),
            "drag" => Drag(words),
            "key" => PressKey(rest),
            "type" => RunOnce(() => player.Type(rest)),
            // Check or show something.
            "expect" => RunOnce(() => ScriptCondition.Check(words)),
            "print" => RunOnce(() => Console.WriteLine($"{rest} = {MemberAccess.Read(rest)}")),
            "small" => RunOnce(() => ListSmallTexts(ParseNumber(rest))),
            "shot" => TakeScreenshot(rest),
            // Do what a player cannot do, or only in several steps.
            "go" => RunOnce(() => OpenFeature(rest)),
            "call" => RunOnce(() =>
                MemberAccess.Call(words.ElementAtOrDefault(1) ?? "", string.Join(' ', words.Skip(2)))
            ),
            "language" => RunOnce(() => ChangeLanguage(rest)),
            "speed" => RunOnce(() => UpdatesPerFrame = Math.Max(1, (int)ParseNumber(rest))),
            "quit" => RunOnce(World.Quit),
            _ => throw new ScriptException("unknown command"),
        };
    }

    /// <summary>Opens a feature from the home screen by its name, even if its button is hidden.</summary>
    static void OpenFeature(string name)
    {
        Game.HomeEntry entry =
            Game.HomeEntries.All.FirstOrDefault(e => e.Name == name)
            ?? throw new ScriptException(
                $"there is no entry \"{name}\" on the home screen; there are "
                    + string.Join(", ", Game.HomeEntries.All.Select(static e => e.Name).Order(StringComparer.Ordinal))
            );
        entry.Open();
    }

    static void ChangeLanguage(string name)
    {
        if (!Enum.TryParse(name, out Game.LanguageSetting language))
            throw new ScriptException(
                $"there is no language \"{name}\"; there are {string.Join(", ", Enum.GetNames<Game.LanguageSetting>())}"
            );
        Game.LocalizationManager.Instance.ChangeLanguage(language);
    }

    /// <summary>
    /// Prints all texts on the screen that are hard to read: those whose font size, after fitting into their box, is
    /// below <paramref name="size"/>.
    /// </summary>
    static void ListSmallTexts(float size)
    {
        foreach (Text text in GameObject.FindAll<Text>().Where(text => text.Value.Length > 0 && text.ShownSize < size))
        {
            string path = GetPath(text.Transform);
            string shownText = text.Value.ReplaceLineEndings(" ");
            Console.WriteLine(
                string.Create(CultureInfo.InvariantCulture, $"SMALL {text.ShownSize:0} {path}: {shownText}")
            );
        }
    }

    static string GetPath(Transform target)
    {
        string path = target.GameObject.Name;
        for (Transform? parent = target.Parent; parent != null; parent = parent.Parent)
            path = parent.GameObject.Name + "/" + path;
        return path;
    }

    static float ParseNumber(string text) =>
        float.TryParse(text, CultureInfo.InvariantCulture, out float number)
            ? number
            : throw new ScriptException($"\"{text}\" is not a number");

    /// <summary>Makes a routine of an action that takes no time.</summary>
    static IEnumerator RunOnce(Action action)
    {
        action();
        yield break;
    }

    IEnumerator WaitUntil(Func<bool> condition, string error) => WaitUntil(condition, () => error);

    /// <summary>Waits for the condition. After the timeout, the script fails with the error.</summary>
    IEnumerator WaitUntil(Func<bool> condition, Func<string> error)
    {
        Stopwatch realTime = Stopwatch.StartNew();
        double end = Time.UnscaledNow + timeout;
        while (!condition())
        {
            if (Time.UnscaledNow > end && realTime.Elapsed.TotalSeconds > MinRealTimeout)
                throw new ScriptException($"{error()} after {timeout} s");
            yield return null;
        }
    }

    /// <summary>Waits until a condition holds. The command "expect" would check it at once.</summary>
    IEnumerator WaitUntilExpected(string[] words)
    {
        string lastError = "";
        return WaitUntil(IsFulfilled, () => lastError);

        bool IsFulfilled()
        {
            try
            {
                ScriptCondition.Check(words);
                return true;
            }
            catch (ScriptException error)
            {
                lastError = error.Message;
                return false;
            }
        }
    }

    static IEnumerator WaitSeconds(float seconds)
    {
        double end = Time.UnscaledNow + seconds;
        while (Time.UnscaledNow < end)
            yield return null;
    }

    IEnumerator Tap(string[] words)
    {
        // The game gets two updates to notice each change.
        player.Press(GetTapPosition(words));
        yield return null;
        yield return null;
        player.Release();
        yield return null;
        yield return null;
    }

    /// <summary>Returns the position given by two numbers, or that of the object at a path.</summary>
    Vector2 GetTapPosition(string[] words)
    {
        if (
            words.Length == 3
            && float.TryParse(words[1], CultureInfo.InvariantCulture, out float x)
            && float.TryParse(words[2], CultureInfo.InvariantCulture, out float y)
        )
            return new Vector2(x, y);
        string path = string.Join(' ', words[1..]);
        GameObject target = GameObject.Find(path) ?? throw new ScriptException("there is no such active object");
        return player.Locate(target) ?? throw new ScriptException("it is not visible, so it cannot be tapped");
    }

    IEnumerator Drag(string[] words)
    {
        if (words.Length != 6)
            throw new ScriptException("expected: drag X1 Y1 X2 Y2 SECONDS");
        Vector2 from = new(ParseNumber(words[1]), ParseNumber(words[2]));
        Vector2 to = new(ParseNumber(words[3]), ParseNumber(words[4]));
        int frames = Math.Max(1, (int)(ParseNumber(words[5]) * UpdatesPerSecond));
        player.Press(from);
        for (int i = 1; i <= frames; i++)
        {
            yield return null;
            player.Move(Vector2.Lerp(from, to, (float)i / frames));
        }
        yield return null;
        player.Release();
        yield return null;
    }

    IEnumerator PressKey(string name)
    {
        player.HoldKey(name);
        yield return null;
        yield return null;
        player.ReleaseKey(name);
        yield return null;
    }

    IEnumerator TakeScreenshot(string file)
    {
        yield return null;
        player.TakeScreenshot(file);
        yield return null;
    }
}
