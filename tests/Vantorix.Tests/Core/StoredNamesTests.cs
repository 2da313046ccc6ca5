using System.Text.Json;

namespace Vantorix.Tests;

public class StoredNamesTests : GameTest
{
    static readonly Type[] Enums =
    [
        .. new[] { typeof(RewardType), typeof(SaveData) }
            .SelectMany(static type => type.Assembly.GetTypes())
            .Where(static type => type.IsEnum),
    ];

    static IEnumerable<string> ReadList(string file)
    {
        using StreamReader list = new(typeof(StoredNamesTests).Assembly.GetManifestResourceStream(file)!);
        while (list.ReadLine() is { } line)
            yield return line;
    }

    /// <summary>
    /// The list contains keys of the players' saves. Under another key, players would lose the value. Remove a key from
    /// the list only if the game no longer needs its value.
    /// </summary>
    [Fact]
    public void Saved_values_keep_their_keys()
    {
        IEnumerable<string> textsInCode = TextsInCode.Read(typeof(SaveData).Assembly);
        string[] lostKeys = [.. ReadList("StoredKeys.txt").Except(textsInCode)];
        Assert.True(
            lostKeys.Length == 0,
            $"Players would lose the values that are saved under these keys: {string.Join(", ", lostKeys)}"
        );
    }

    /// <summary>
    /// The list contains the names of all events and of all changes in the profile log. The server adds up events by
    /// name, and support searches the log for them. Add the names of new ones to the list, but never change it.
    /// </summary>
    [Fact]
    public void Events_and_logged_changes_keep_the_names_that_the_server_knows()
    {
        const string Label = "reported name";
        HashSet<string> names = [.. ReadList("ReportedNames.txt")];
        NamesInCode.Register(typeof(AnalyticsManager), Label, names.Contains, nameof(AnalyticsManager.RecordEvent));
        NamesInCode.Register(typeof(ProfileChangeLog), Label, names.Contains, "LogChange");
        Assert.DoesNotContain(NamesInCode.FindMissing(), static line => line.Contains(Label));
    }

    /// <summary>
    /// Returns the names that saves, settings and messages of earlier versions contain, with their enums and numbers.
    /// Add to the list, but never change it.
    /// </summary>
    static IEnumerable<(Type Type, Enum Value, string Name)> NamesOfEarlierVersions()
    {
        foreach (string line in ReadList("StoredEnumNames.txt"))
        {
            string[] words = line.Split(' ');
            Type type = Enums.Single(type => type.Name == words[0]);
            yield return (type, (Enum)Enum.ToObject(type, int.Parse(words[1])), words[2]);
        }
    }

    [Fact]
    public void Enums_are_written_and_read_under_the_names_of_earlier_versions()
    {
        foreach ((Type type, Enum value, string name) in NamesOfEarlierVersions())
        {
            Assert.Equal(name, StoredNames.Get(value));
            Assert.True(StoredNames.TryParse(type, name, out object? parsed));
            Assert.Equal(value, parsed);

            // Gift codes, for example, are sent as amounts by name.
            Type amounts = typeof(Dictionary<,>).MakeGenericType(type, typeof(int));
            string json = $$"""{"{{name}}":5}""";
            object read = JsonSerializer.Deserialize(json, amounts)!;
            Assert.Equal(value, ((System.Collections.IDictionary)read).Keys.Cast<Enum>().Single());
            Assert.Equal(json, JsonSerializer.Serialize(read, amounts));
        }
    }

    [Fact]
    public void Names_of_earlier_versions_are_listed_for_all_renamed_values()
    {
        HashSet<Enum> listed = [.. NamesOfEarlierVersions().Select(static entry => entry.Value)];
        Assert.DoesNotContain(
            Enums.SelectMany(static type => Enum.GetValues(type).Cast<Enum>()),
            value => StoredNames.Get(value) != value.ToString() && !listed.Contains(value)
        );
    }
}
