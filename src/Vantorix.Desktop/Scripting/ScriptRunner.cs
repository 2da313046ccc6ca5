using System.Collections;
using System.Diagnostics;
using System.Globalization;
using System.Numerics;

namespace Vantorix.Desktop;

/// <summary>
/// Plays the game from a text file with one command per line. The first command that fails ends the run.
/// </summary>
public sealed class ScriptRunner
{
    const int UpdatesPerSecond = 60;

    /// <summary>
    /// The timeout in real seconds, however fast this game runs: the server and other players need their time.
    /// </summary>
    const double MinRealTimeout = 30;

    readonly IScriptedPlayer player;

    /// <summary>What the script is doing. Each step continues once those above it are done.</summary>
    readonly Stack<IEnumerator> steps = new();

    /// <summary>The current line of the script, for error messages.</summary>
    string line = "";
    int lineNumber;

    /// <summary>
    /// Seconds to wait for something before the run fails. A script raises it with "patience" before a long wait.
    /// </summary>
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
            "scene" => WaitUntil(() => Scenes.Active == rest, () => $"the scene is still \"{Scenes.Active}\""),
            "until" => WaitUntil(() => GameObject.Find(rest) != null, "it did not appear"),
            "await" => WaitUntilExpected(words),
            "gone" => WaitUntil(() => GameObject.Find(rest) == null, "it is still there"),
            "patience" => Do(() => timeout = Number(rest)),
            "tap" => Tap(words),
            "drag" => Drag(words),
            "key" => PressKey(rest),
            "type" => Do(() => player.Type(rest)),
            "wait" => WaitSeconds(Number(rest)),
            "speed" => Do(() => UpdatesPerFrame = Math.Max(1, (int)Number(rest))),
            "expect" => Do(() => Expect(words)),
            "print" => Do(() => Console.WriteLine($"{rest} = {MemberAccess.Read(rest)}")),
            "call" => Do(() => MemberAccess.Call(words[1], string.Join(' ', words[2..]))),
            "go" => Do(() => OpenFeature(rest)),
            "small" => Do(() => ListSmallTexts(Number(rest))),
            "language" => Do(() =>
                Game.LocalizationManager.Instance.ChangeLanguage(Enum.Parse<Game.LanguageSetting>(rest))
            ),
            "shot" => TakeScreenshot(rest),
            "quit" => Do(World.Quit),
            _ => throw new ScriptException("unknown command"),
        };
    }

    /// <summary>Opens a feature from the home screen by its name, even if its button is hidden.</summary>
    static void OpenFeature(string name)
    {
        Game.HomeEntry entry =
            Game.HomeEntries.All.FirstOrDefault(e => e.Name == name)
            ?? throw new ScriptException($"there is no entry \"{name}\" on the home screen");
        entry.Go();
    }

    /// <summary>
    /// Prints all texts on the screen that are hard to read: those whose font size, after fitting into their box, is
    /// below <paramref name="size"/>.
    /// </summary>
    static void ListSmallTexts(float size)
    {
        foreach (Text text in GameObject.FindAll<Text>().Where(text => text.Value.Length > 0 && text.ShownSize < size))
        {
            string path = PathOf(text.Transform);
            string shownText = text.Value.ReplaceLineEndings(" ");
            Console.WriteLine(
                string.Create(CultureInfo.InvariantCulture, $"SMALL {text.ShownSize:0} {path}: {shownText}")
            );
        }
    }

    static string PathOf(Transform target)
    {
        string path = target.GameObject.Name;
        for (Transform? parent = target.Parent; parent != null; parent = parent.Parent)
            path = parent.GameObject.Name + "/" + path;
        return path;
    }

    static float Number(string text) =>
        float.TryParse(text, CultureInfo.InvariantCulture, out float number)
            ? number
            : throw new ScriptException($"\"{text}\" is not a number");

    static IEnumerator Do(Action action)
    {
        action();
        yield break;
    }

    IEnumerator WaitUntil(Func<bool> condition, string error) => WaitUntil(condition, () => error);

    /// <summary>Waits for the condition. After the timeout, the script fails with the error.</summary>
    IEnumerator WaitUntil(Func<bool> condition, Func<string> error)
    {
        Stopwatch realTime = Stopwatch.StartNew();
        double end = Time.NowIncludingPauses + timeout;
        while (!condition())
        {
            if (Time.NowIncludingPauses > end && realTime.Elapsed.TotalSeconds > MinRealTimeout)
                throw new ScriptException($"{error()} after {timeout} s");
            yield return null;
        }
    }

    /// <summary>Waits until a condition holds, which "expect" would check at once.</summary>
    IEnumerator WaitUntilExpected(string[] words)
    {
        string lastError = "";
        return WaitUntil(IsFulfilled, () => lastError);

        bool IsFulfilled()
        {
            try
            {
                Expect(words);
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
        double end = Time.NowIncludingPauses + seconds;
        while (Time.NowIncludingPauses < end)
            yield return null;
    }

    /// <summary>Taps a position, or the object at a path.</summary>
    IEnumerator Tap(string[] words)
    {
        float x = 0;
        float y = 0;
        bool isPosition =
            words.Length == 3
            && float.TryParse(words[1], CultureInfo.InvariantCulture, out x)
            && float.TryParse(words[2], CultureInfo.InvariantCulture, out y);
        player.Press(isPosition ? new Vector2(x, y) : TapPositionOf(string.Join(' ', words[1..])));
        yield return null;
        yield return null;
        player.Release();
        yield return null;
        yield return null;
    }

    Vector2 TapPositionOf(string path)
    {
        GameObject target = GameObject.Find(path) ?? throw new ScriptException("there is no such active object");
        return player.Locate(target) ?? throw new ScriptException("it is not visible, so it cannot be tapped");
    }

    IEnumerator Drag(string[] words)
    {
        if (words.Length != 6)
            throw new ScriptException("expected: drag X1 Y1 X2 Y2 SECONDS");
        Vector2 from = new(Number(words[1]), Number(words[2]));
        Vector2 to = new(Number(words[3]), Number(words[4]));
        int frames = Math.Max(1, (int)(Number(words[5]) * UpdatesPerSecond));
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
        player.KeyDown(name);
        yield return null;
        yield return null;
        player.KeyUp(name);
        yield return null;
    }

    IEnumerator TakeScreenshot(string file)
    {
        yield return null;
        player.TakeScreenshot(file);
        yield return null;
    }

    static void Expect(string[] words)
    {
        int comparisonIndex = Array.FindIndex(words, w => w is "==" or "!=" or "<" or ">");
        if (comparisonIndex < 2)
            throw new ScriptException($"expected: {words[0]} PATH.Component.member == VALUE");
        string actual = MemberAccess.Read(string.Join(' ', words[1..comparisonIndex]));
        string expected = string.Join(' ', words[(comparisonIndex + 1)..]);
        if (!MemberAccess.Compare(actual, words[comparisonIndex], expected))
            throw new ScriptException($"it is {actual}");
    }
}
