using System.Reflection;

namespace Vantorix.Engine;

/// <summary>
/// Finds the names of data files that are used in code, such as Pools.Spawn("Spark"), and reports those that do not
/// exist. Names in tables are found if they contain a folder, as in "icons/gold".
/// </summary>
public static class NamesInCode
{
    /// <summary>What a name stands for.</summary>
    /// <param name="Label">What the report calls it, such as "template".</param>
    sealed record NameKind(string Label, Func<string, bool> Exists);

    const BindingFlags AllDeclared =
        BindingFlags.Public
        | BindingFlags.NonPublic
        | BindingFlags.Static
        | BindingFlags.Instance
        | BindingFlags.DeclaredOnly;

    /// <summary>The registered methods, by their type and their own name.</summary>
    static readonly Dictionary<(Type Type, string Method), NameKind> KindsByMethod = [];

    /// <summary>The parameters that are names, by the token of their method and their position.</summary>
    static readonly Dictionary<(Module Module, int Method, int Position), NameKind> KindsByParameter = [];

    static NamesInCode()
    {
        Register(typeof(Templates), "template", Templates.Exists, nameof(Templates.Create));
        Register(
            typeof(Pools),
            "template",
            Templates.Exists,
            nameof(Pools.Spawn),
            nameof(Pools.Preload),
            nameof(Pools.PreloadGradually)
        );
        Register(typeof(Sprite), "sprite", name => Sprite.Exists(name.Split('@')[0]), nameof(Sprite.Load));
        Register(
            typeof(ParticleEffect),
            "effect",
            name => Assets.Exists("Effects/" + name),
            nameof(ParticleEffect.Load)
        );
        Register(
            typeof(AnimationData),
            "animation",
            name => Assets.Exists("Animations/" + name),
            nameof(AnimationData.Load)
        );
        Register(typeof(Audio), "sound", Audio.HasClip, nameof(Audio.Play), nameof(Audio.PlayMusic));
        Register(
            typeof(AudioSource),
            "sound",
            Audio.HasClip,
            nameof(AudioSource.PlayOneShot),
            "set_" + nameof(AudioSource.Clip)
        );
        Register(
            typeof(Scenes),
            "scene",
            name => Scenes.RegisteredNames.Contains(name) || Templates.Exists("Scenes/" + name),
            nameof(Scenes.Load),
            nameof(Scenes.LoadAsync)
        );
    }

    /// <summary>
    /// Registers methods whose first string argument is a name of that kind. Methods that pass a parameter on to them
    /// are found automatically. Register such a method only if it also accepts other names.
    /// </summary>
    public static void Register(Type type, string label, Func<string, bool> exists, params ReadOnlySpan<string> methods)
    {
        foreach (string method in methods)
            KindsByMethod[(type, method)] = new NameKind(label, exists);
    }

    /// <summary>Returns one line for each name that does not exist.</summary>
    public static IEnumerable<string> FindMissing()
    {
        MethodBase[] methods =
        [
            .. AppDomain
                .CurrentDomain.GetAssemblies()
                .Where(IsGameAssembly)
                .SelectMany(a => a.GetTypes())
                .SelectMany(t => t.GetMembers(AllDeclared))
                .OfType<MethodBase>(),
        ];
        MethodCall[] calls = [.. methods.SelectMany(CompiledCode.ReadCalls)];
        FindNameParameters(calls);
        return FindMissingNames(calls)
            .Concat(FindMissingPaths(methods, calls))
            .Concat(FindMissingMethods())
            .Distinct()
            .Order(StringComparer.Ordinal);
    }

    static IEnumerable<string> FindMissingNames(MethodCall[] calls) =>
        from call in calls
        from argument in FindNameArguments(call)
        from name in argument.Values.Texts
        where name != "" && !argument.Kind.Exists(name)
        select $"{CompiledCode.GetSourceName(call.Caller)} uses the {argument.Kind.Label} \"{name}\", which does not exist";

    /// <summary>
    /// Checks the texts that look like paths of data files, but are not passed to a registered method.
    /// </summary>
    static IEnumerable<string> FindMissingPaths(MethodBase[] methods, MethodCall[] calls)
    {
        HashSet<string> passedNames =
        [
            .. calls.SelectMany(FindNameArguments).SelectMany(argument => argument.Values.Texts),
        ];
        ILookup<string, string> pathsByFolder = ListPaths().ToLookup(GetFolder);
        return from method in methods
            from text in CompiledCode.ReadTexts(method)
            where !passedNames.Contains(text) && IsLostPath(text, pathsByFolder)
            select $"{CompiledCode.GetSourceName(method)} uses the path \"{text}\", which does not exist";
    }

    /// <summary>Checks whether the registered methods themselves exist.</summary>
    static IEnumerable<string> FindMissingMethods() =>
        from method in KindsByMethod.Keys
        where method.Type.GetMember(method.Method, AllDeclared).Length == 0
        select $"{nameof(NamesInCode)} should check {method.Type.Name}.{method.Method}, which does not exist";

    static bool IsGameAssembly(Assembly assembly) =>
        assembly.GetName().Name is { } name && name.StartsWith("vantorix", StringComparison.OrdinalIgnoreCase);

    /// <summary>
    /// Fills <see cref="KindsByParameter"/> with the parameters that are names: those of registered methods, and those
    /// that other methods pass on to them.
    /// </summary>
    static void FindNameParameters(MethodCall[] calls)
    {
        foreach (((Type type, string name), NameKind kind) in KindsByMethod)
        {
            foreach (MethodBase method in type.GetMember(name, AllDeclared).OfType<MethodBase>())
            {
                if (Array.Find(method.GetParameters(), p => p.ParameterType == typeof(string)) is { } parameter)
                    KindsByParameter[GetKey(parameter)] = kind;
            }
        }
        int knownCount;
        do
        {
            // Each search finds the callers of the methods found before.
            knownCount = KindsByParameter.Count;
            foreach ((NameKind kind, PossibleValues values) in calls.SelectMany(FindNameArguments))
            {
                foreach (ParameterInfo parameter in values.Parameters)
                    KindsByParameter.TryAdd(GetKey(parameter), kind);
            }
        } while (KindsByParameter.Count > knownCount);
    }

    static (Module, int, int) GetKey(ParameterInfo parameter) =>
        (parameter.Member.Module, parameter.Member.MetadataToken, parameter.Position);

    /// <summary>
    /// Returns the arguments of a call that are names, as far as <see cref="KindsByParameter"/> says.
    /// </summary>
    static IEnumerable<(NameKind Kind, PossibleValues Values)> FindNameArguments(MethodCall call) =>
        from parameter in call.Called.GetParameters()
        let kind = KindsByParameter.GetValueOrDefault(GetKey(parameter))
        where kind != null
        select (kind, call.Arguments[parameter.Position]);

    /// <summary>Returns the paths of all data files, and those below the folders that the code leaves out.</summary>
    static IEnumerable<string> ListPaths()
    {
        string[] folders = ["", "Sprites", "Effects", "Animations"];
        return Templates
            .RegisteredPaths.Concat(folders.SelectMany(folder => Assets.ListNames(folder, "")))
            .Where(path => path.Contains('/'));
    }

    static string GetFolder(string path) => path.Split('/')[0];

    /// <summary>
    /// Whether a string begins with a folder of the data, but no path begins with the string. The code may add the
    /// rest, as in "icons/skill-" + name.
    /// </summary>
    static bool IsLostPath(string text, ILookup<string, string> pathsByFolder)
    {
        bool isPath = text.Contains('/') && !text.Contains(' ') && !text.Contains(':');
        string path = Path.ChangeExtension(text.Split('@')[0], null);
        return isPath
            && pathsByFolder.Contains(GetFolder(path))
            && !pathsByFolder[GetFolder(path)].Any(known => known.StartsWith(path, StringComparison.Ordinal));
    }
}
