using System.Diagnostics;
using System.Reflection;
using System.Text.Json;
using System.Xml;

namespace Vantorix.Engine;

/// <summary>
/// Loads everything in the data folder and collects the mistakes, one per line. Parts of the game register further
/// checks, for example whether two tables match.
/// </summary>
public static class DataCheck
{
    static readonly List<(string Name, Func<IEnumerable<string>> Find)> ExtraChecks = [];

    /// <summary>
    /// For fields of components that contain names, returns whether something with this name exists. The keys are words
    /// in the names of the fields, such as "Sound".
    /// </summary>
    static readonly Dictionary<string, Func<string, bool>> ExistenceTestsByFieldWord = [];

    /// <summary>Returns remarks that are no mistakes but good to know, one per line.</summary>
    public static event Func<IEnumerable<string>>? Notes;

    /// <summary>
    /// Returns the remarks of all listeners. Raising the event would return only those of the last one.
    /// </summary>
    public static IEnumerable<string> GetNotes() =>
        Notes?.GetInvocationList().SelectMany(listener => ((Func<IEnumerable<string>>)listener)()) ?? [];

    /// <summary>
    /// Registers a check that returns one line for each mistake. Replaces an earlier check with the same name.
    /// </summary>
    public static void Register(string name, Func<IEnumerable<string>> find)
    {
        ExtraChecks.RemoveAll(c => c.Name == name);
        ExtraChecks.Add((name, find));
    }

    /// <summary>
    /// Checks all fields of components that have the word in their own name, such as "Sound". They must contain names
    /// of something that exists.
    /// </summary>
    public static void RegisterNameFields(string word, Func<string, bool> exists) =>
        ExistenceTestsByFieldWord[word] = exists;

    /// <summary>Runs all checks and returns the mistakes.</summary>
    public static IReadOnlyList<string> Run()
    {
        List<string> mistakes = [];
        bool hadConsoleOutput = Log.HasConsoleOutput;
        Log.HasConsoleOutput = false;
        // Everything that loads data reports mistakes to the log, directly or through DataErrors. So this collects them
        // all, except for those that the registered checks return below.
        Log.Written += CollectMistake;
        DataErrors.Clear();
        // Setting the folder, even to the same one, drops cached data, so that the files are read again.
        Assets.DataFolder = Assets.DataFolder;
        DataRecords.IsStrict = true;
        try
        {
            CheckFiles();
            foreach ((string name, Func<IEnumerable<string>> find) in ExtraChecks)
                RunCheck(name, () => mistakes.AddRange(find()));
        }
        finally
        {
            DataRecords.IsStrict = false;
            Log.Written -= CollectMistake;
            Log.HasConsoleOutput = hadConsoleOutput;
        }
        return [.. mistakes.Distinct()];

        void CollectMistake(LogKind kind, string line)
        {
            if (kind != LogKind.Info)
                mistakes.Add(line);
        }
    }

    static void CheckFiles()
    {
        foreach (string path in Assets.ListFiles("", ".xml"))
            RunCheck(path + ".xml", () => CheckXml(path));
        foreach (string path in Assets.ListFiles("", ".json"))
            RunCheck(path + ".json", () => CheckJson(path));
        foreach (string effect in Assets.ListNames("Effects", ".txt"))
            ParticleEffect.Load(effect);
        foreach (string animation in Assets.ListNames("Animations", ".txt"))
            AnimationData.Load(animation);
        foreach (string sprite in Assets.ListNames("Sprites", ".svg"))
            RunCheck($"Sprites/{sprite}.svg", () => CheckDrawing(sprite));
        foreach (string path in Templates.RegisteredPaths.ToArray())
            RunCheck(path, () => CheckTemplate(path));
        foreach (Sprite sprite in Sprite.WithoutPalette)
            DataErrors.Add($"{sprite.Name}@{sprite.Palette}: there is no such palette in Palettes.txt");
    }

    static void CheckJson(string path)
    {
        JsonDocumentOptions options = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };
        JsonDocument.Parse(Assets.ReadText(path + ".json")!, options).Dispose();
    }

    static void CheckDrawing(string sprite)
    {
        Sprite.Load(sprite);
        using XmlReader reader = XmlReader.Create(
            new StringReader(Assets.ReadText($"Sprites/{sprite}.svg")!),
            new XmlReaderSettings { DtdProcessing = DtdProcessing.Ignore }
        );
        while (reader.Read()) { }
    }

    static void CheckXml(string path)
    {
        if (Templates.LoadFile(path) is not { } root)
            return;
        if (root.Name is "Object" or "Include")
            CheckTemplate(path);
        else
            DataRecords.FromElement(root, typeof(object));
    }

    /// <summary>Creates the template's object inactive, so that none of its code runs.</summary>
    static void CheckTemplate(string path)
    {
        GameObject root = Templates.Create(path, active: false);
        foreach (Animator animator in root.GetAllInChildren<Animator>(inactive: true))
            CheckAnimation(path, animator);
        foreach (Component component in root.GetAllInChildren<Component>(inactive: true))
            CheckNames(path, component);
        root.DestroyNow();
    }

    /// <summary>Checks the names in the fields of a component.</summary>
    static void CheckNames(string path, Component component)
    {
        foreach (FieldInfo field in component.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance))
        {
            (string? word, Func<string, bool> exists) = ExistenceTestsByFieldWord.FirstOrDefault(kind =>
                field.Name.Contains(kind.Key)
            );
            if (word == null)
                continue;
            object? value = field.GetValue(component);
            IEnumerable<string> names = value is string name ? [name] : value as IEnumerable<string> ?? [];
            foreach (string missing in names.Where(name => name != "" && !exists(name)))
                DataErrors.Add(
                    $"{path}: {component.Name}: {component.GetType().Name}.{field.Name} is \"{missing}\", which does not exist"
                );
        }
    }

    static void CheckAnimation(string path, Animator animator)
    {
        if (animator.Data is not { } data)
            return;
        foreach (AnimationState state in data.States.Values)
        {
            string location = $"{path}: {animator.Name}, state {state.Name}";
            foreach (AnimationEvent animationEvent in state.Events)
                CheckEvent(animationEvent, animator.GameObject, location);
            foreach (Track track in state.Tracks)
                BoundTrack.Bind(animator.Transform, track, location);
            if (state.Next != "" && !data.States.ContainsKey(state.Next))
                DataErrors.Add($"{location}: the next state {state.Next} does not exist");
        }
        foreach (Transition transition in data.Transitions)
        {
            bool isFromKnown = transition.From == "" || data.States.ContainsKey(transition.From);
            if (!isFromKnown || !data.States.ContainsKey(transition.To))
                DataErrors.Add(
                    $"{path}: {animator.Name}: the transition for {transition.Parameter} from \"{transition.From}\" to \"{transition.To}\" names a state that does not exist"
                );
        }
    }

    static void CheckEvent(AnimationEvent animationEvent, GameObject target, string location)
    {
        if (!target.Components.Any(c => NamedCalls.Exists(c.GetType(), animationEvent.Method)))
            DataErrors.Add($"{location}: no component has the method {animationEvent.Method}");
        foreach (IAnimationEventCheck check in target.Components.OfType<IAnimationEventCheck>())
        {
            if (check.FindMistake(animationEvent) is { } mistake)
                DataErrors.Add($"{location}: {mistake}");
        }
    }

    /// <summary>Runs a check, and adds the exception that it throws to the mistakes.</summary>
    static void RunCheck(string name, Action check)
    {
        try
        {
            check();
        }
        catch (Exception error)
        {
            // Errors from a table's own class are wrapped in another exception.
            Exception cause = error.GetBaseException();
            string message = cause.Message;
            // These messages do not say what they are about.
            if (cause is IndexOutOfRangeException or NullReferenceException)
                message = $"{FindSource(cause)}: {message}";
            DataErrors.Add(message.StartsWith(name, StringComparison.Ordinal) ? message : $"{name}: {message}");
        }
    }

    /// <summary>Returns the first method of the exception's stack that does not belong to .NET.</summary>
    static string FindSource(Exception error)
    {
        MethodBase? source = new StackTrace(error)
            .GetFrames()
            .Select(static frame => frame.GetMethod())
            .FirstOrDefault(static method => method?.Module.Assembly != typeof(object).Assembly);
        return $"{source?.DeclaringType?.Name}.{source?.Name}";
    }
}
