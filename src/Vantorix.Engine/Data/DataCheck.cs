using System.Text.Json;
using System.Xml;

namespace Vantorix.Engine;

/// <summary>
/// Loads everything in the data folder and collects the mistakes, one per line. Parts of the game register checks of
/// their own, such as for names used in code or tables that must match.
/// </summary>
public static class DataCheck
{
    static readonly List<(string Name, Func<IEnumerable<string>> Find)> ExtraChecks = [];

    /// <summary>Returns remarks that are no mistakes but good to know, one per line.</summary>
    public static event Func<IEnumerable<string>>? Notes;

    public static IEnumerable<string> GetNotes() =>
        Notes?.GetInvocationList().SelectMany(n => ((Func<IEnumerable<string>>)n)()) ?? [];

    /// <summary>
    /// Registers a check that returns one line for each mistake. Replaces an earlier check with the same name.
    /// </summary>
    public static void Register(string name, Func<IEnumerable<string>> find)
    {
        ExtraChecks.RemoveAll(c => c.Name == name);
        ExtraChecks.Add((name, find));
    }

    public static IReadOnlyList<string> Run()
    {
        List<string> found = [];
        bool toConsole = Log.ToConsole;
        Log.ToConsole = false;
        Log.Written += Note;
        DataErrors.Clear();
        Assets.Root = Assets.Root;
        DataAssets.IsStrict = true;
        try
        {
            CheckFiles();
            foreach ((string name, Func<IEnumerable<string>> find) in ExtraChecks)
                RunCheck(name, () => found.AddRange(find()));
        }
        finally
        {
            DataAssets.IsStrict = false;
            Log.Written -= Note;
            Log.ToConsole = toConsole;
        }
        return [.. found.Distinct()];

        void Note(LogKind kind, string line)
        {
            if (kind != LogKind.Info)
                found.Add(line);
        }
    }

    static void CheckFiles()
    {
        foreach (string path in Assets.List("", ".xml"))
            RunCheck(path + ".xml", () => CheckXml(path));
        foreach (string path in Assets.List("", ".json"))
            RunCheck(
                path + ".json",
                () =>
                    JsonDocument
                        .Parse(
                            Assets.Text(path + ".json")!,
                            new JsonDocumentOptions
                            {
                                AllowTrailingCommas = true,
                                CommentHandling = JsonCommentHandling.Skip,
                            }
                        )
                        .Dispose()
            );
        foreach (string path in Assets.List("Effects", ".txt"))
            ParticleData.Load(path["Effects/".Length..]);
        foreach (string path in Assets.List("Animations", ".txt"))
            AnimationData.Load(path["Animations/".Length..]);
        foreach (string path in Assets.List("Sprites", ".svg"))
            RunCheck(path + ".svg", () => CheckDrawing(path));
        foreach (string path in Templates.Registered.ToArray())
            RunCheck(path, () => CheckTemplate(path));
    }

    static void CheckDrawing(string path)
    {
        Sprite.Load(path["Sprites/".Length..]);
        using XmlReader reader = XmlReader.Create(
            new StringReader(Assets.Text(path + ".svg")!),
            new XmlReaderSettings { DtdProcessing = DtdProcessing.Ignore }
        );
        while (reader.Read()) { }
    }

    static void CheckXml(string path)
    {
        if (Templates.File(path) is not { } root)
            return;
        if (root.Name is "Object" or "Include")
            CheckTemplate(path);
        else
            DataAssets.FromElement(root, typeof(object));
    }

    /// <summary>Creates the template's object inactive, so that none of its code runs.</summary>
    static void CheckTemplate(string path)
    {
        GameObject made = Templates.Create(path, active: false);
        foreach (Animator animator in made.GetAllInChildren<Animator>(inactive: true))
            CheckAnimation(path, animator);
        made.DestroyNow();
    }

    static void CheckAnimation(string path, Animator animator)
    {
        if (animator.Data is not { } data)
            return;
        foreach (ClipState state in data.States.Values)
        {
            string place = $"{path}: {animator.Name}, state {state.Name}";
            foreach (ClipEvent call in state.Events)
            {
                if (!animator.GameObject.Components.Any(c => NamedCalls.Exists(c.GetType(), call.Method)))
                    DataErrors.Add($"{place}: no component has the method {call.Method}");
            }
            foreach (Track track in state.Tracks)
                BoundTrack.Bind(animator.Transform, track, place);
            if (state.Next != "" && !data.States.ContainsKey(state.Next))
                DataErrors.Add($"{place}: the next state {state.Next} does not exist");
        }
        foreach (Transition way in data.Transitions)
        {
            if (!data.States.ContainsKey(way.To) || way.From != "" && !data.States.ContainsKey(way.From))
                DataErrors.Add(
                    $"{path}: {animator.Name}: the transition for {way.Parameter} from \"{way.From}\" to \"{way.To}\" names a state that does not exist"
                );
        }
    }

    static void RunCheck(string name, Action check)
    {
        try
        {
            check();
        }
        catch (Exception error)
        {
            // Errors from a table's own class are wrapped in another exception.
            string message = error.GetBaseException().Message;
            DataErrors.Add(message.StartsWith(name, StringComparison.Ordinal) ? message : $"{name}: {message}");
        }
    }
}
