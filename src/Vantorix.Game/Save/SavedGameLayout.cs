namespace Vantorix.Game;

/// <summary>
/// The structure of a saved game, as listed in data/Tables/SaveRecord.txt. A saved game consists of named members. A
/// line of the table describes one of them, and where the local store keeps its values. "level int Level" is a member
/// with one number. "xBestTimeDC text X_Chapter_Best_Time{0-7}" is a list of eight texts, each of which has a key of
/// its own.
/// </summary>
static class SavedGameLayout
{
    const string TablePath = "Tables/SaveRecord";
    const string DeviceKeysPrefix = "device keys ";

    // Possessions are everything that the player has won, bought or reached. The table calls them "won".
    const string PossessionMembersPrefix = "won members ";
    const string PossessionKeysPrefix = "won keys ";

    /// <summary>One member of a saved game.</summary>
    /// <param name="Kind">Type of its values.</param>
    /// <param name="Default">The value that it has until one is stored.</param>
    public sealed record Member(string Name, Type Kind, StoreKeyPattern Keys, string Default)
    {
        /// <summary>The keys in the local store while the current events are running.</summary>
        public string[] StoreKeys => Keys.GetCurrentKeys();
    }

    /// <summary>The content of the file. In the lists, an entry may end with * to match any ending.</summary>
    sealed record Table(Member[] Members, string[] DeviceKeys, string[] PossessionMembers, string[] PossessionKeys);

    static Table? loadedTable;

    static Table Loaded => loadedTable ??= LoadTable();

    public static Member[] Members => Loaded.Members;

    /// <summary>The members that contain possessions.</summary>
    public static IEnumerable<Member> PossessionMembers =>
        Members.Where(static member => ListContains(Loaded.PossessionMembers, member.Name));

    /// <summary>Returns whether a value that has no member, but only a key, is a possession.</summary>
    public static bool IsPossessionKey(string key) => ListContains(Loaded.PossessionKeys, key);

    /// <summary>Returns whether the key belongs to this device and means nothing on another.</summary>
    public static bool IsDeviceKey(string key) => ListContains(Loaded.DeviceKeys, key);

    /// <summary>Returns whether the list contains the name, or an entry with * that matches it.</summary>
    static bool ListContains(string[] list, string name) =>
        Array.Exists(
            list,
            entry => entry[^1] == '*' ? name.StartsWith(entry[..^1], StringComparison.Ordinal) : name == entry
        );

    public static IEnumerable<string> FindErrors()
    {
        HashSet<string> possessionKeys = [.. PossessionMembers.SelectMany(static member => member.StoreKeys)];
        return Loaded
            .PossessionMembers.Where(static name => !Members.Any(member => ListContains([name], member.Name)))
            .Select(static name => $"{TablePath}.txt: there is no member {name}")
            .Concat(
                DroneAndTalentKeys
                    .Where(key => !possessionKeys.Contains(key) && !IsPossessionKey(key))
                    .Select(static key => $"{TablePath}.txt: {key} has to be one of the \"won keys\"")
            );
    }

    /// <summary>The keys of drones and talents. A test checks those of all rewards.</summary>
    static IEnumerable<string> DroneAndTalentKeys =>
        [
            .. Enumerable.Range(1, GameNumbers.DroneCount).Select(static drone => SaveKeys.DroneOwned + drone),
            .. Enumerable.Range(1, GameNumbers.DroneCount).Select(static drone => SaveKeys.DroneLevel + drone),
            .. Enum.GetValues<TalentId>().Select(static talent => SaveKeys.TalentLevel + StoredNames.Get(talent)),
        ];

    static Table LoadTable()
    {
        List<Member> members = [];
        string[] deviceKeys = [];
        string[] possessionMembers = [];
        string[] possessionKeys = [];
        foreach (string line in (Assets.ReadText(TablePath) ?? "").Split('\n'))
        {
            if (line.StartsWith(DeviceKeysPrefix, StringComparison.Ordinal))
                deviceKeys = SplitWordsAfter(line, DeviceKeysPrefix);
            else if (line.StartsWith(PossessionMembersPrefix, StringComparison.Ordinal))
                possessionMembers = SplitWordsAfter(line, PossessionMembersPrefix);
            else if (line.StartsWith(PossessionKeysPrefix, StringComparison.Ordinal))
                possessionKeys = SplitWordsAfter(line, PossessionKeysPrefix);
            else if (line.Length > 0 && line[0] != '#')
                members.Add(ParseMember(line));
        }
        return new([.. members], deviceKeys, possessionMembers, possessionKeys);
    }

    static string[] SplitWordsAfter(string line, string beginning) =>
        line[beginning.Length..].Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Parses "NAME TYPE KEY" or "NAME TYPE KEY = DEFAULT".</summary>
    static Member ParseMember(string line)
    {
        string[] sides = line.Split(" = ");
        string defaultValue = sides.Length > 1 ? sides[1] : "";
        string[] words = sides[0].Split(' ', 3);
        Type kind = words[1] switch
        {
            "int" => typeof(int),
            "float" => typeof(float),
            "bool" => typeof(bool),
            "text" => typeof(string),
            _ => throw new FormatException($"unknown type {words[1]} in \"{line}\""),
        };
        return new Member(words[0], kind, new StoreKeyPattern(words[2].Trim('"')), defaultValue);
    }
}
