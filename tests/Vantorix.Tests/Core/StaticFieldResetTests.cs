/*
 * Checks that World.Reset clears what static fields hold. Two tests fill certain fields and look
 * at them after the reset. The third plays through screens and battles as two different players,
 * takes a snapshot of the static fields with ReadStaticFields after a reset, and reports fields
 * whose value depends on who played last.
 */
using System.Reflection;

namespace Vantorix.Tests;

public sealed class StaticFieldResetTests : GameTest
{
    /// <summary>Stops the clock that does not restart with the game, so that values taken from it stay the same.</summary>
    public StaticFieldResetTests() => Time.LaunchClock = static () => 0;

    [Fact]
    public void Restart_forgets_what_the_last_battle_has_stored_for_each_ship()
    {
        const int Ship = 3;
        BattleSkins.SetSkin(Ship, 1);
        BattleEquipment.EvolveStages[Ship] = BattleDrops.ShipDropCounts[Ship] = 1;
        BattleDrops.OwnedMergedShips.Add(Ship);
        World.Reset();
        Assert.Equal(
            (0, 0, 0),
            (BattleSkins.GetSkin(Ship), BattleEquipment.EvolveStages[Ship], BattleDrops.ShipDropCounts[Ship])
        );
        Assert.Empty(BattleDrops.OwnedMergedShips);
    }

    [Fact]
    public void Restart_forgets_the_shared_bosses_friends_and_country_of_the_last_player()
    {
        // The boss from before the fight is kept as the expected value, so the test needs no
        // knowledge of its contents.
        SharedBoss clanBoss = ClanBossFight.CurrentBoss;
        ClanBossFight.PayAndStoreFight(
            ClanBossEntry.Free,
            new()
            {
                Boss = new() { StartHealth = 1 },
                FightNumber = 1,
            }
        );
        (WorldBossStatus.Boss, WorldBossStatus.OwnDamage) = (new(), 50_000);
        SocialData.FollowedPlayers.Add(new("ann", "Ann", 1));
        PlayerSession.OwnProfile.CountryCode = "it";
        World.Reset();
        Assert.Equal(clanBoss, ClanBossFight.CurrentBoss);
        Assert.Equal((null, 0L), (WorldBossStatus.Boss, WorldBossStatus.OwnDamage));
        Assert.Empty(SocialData.FollowedPlayers);
        Assert.Equal("", PlayerSession.OwnProfile.CountryCode);
    }

    /// <summary>Values that are set again before they are used, and tables that are filled on first use.</summary>
    static readonly string[] HarmlessLeftovers =
    [
        "BulletLooks.AddedLooks",
        "BulletLooks.ByName",
        "SaveData.writesInARow",
        "ServerLink.address",
        "TrustedTime.trustedReading",
    ];

    /// <summary>
    /// Two players take turns: a rich one without a server, and another with a server that announces something. Values
    /// that differ from one restart to the next for the same player are counters, times or random numbers.
    /// </summary>
    [Fact]
    public void Restart_forgets_everything_about_the_last_player()
    {
        // The notice of this first game differs from that of the last one. If "at eight" survived
        // both games played alone, the two snapshots would agree on it, and "at nine" would then
        // reveal the field.
        PlayOnline("at eight", default);
        PlayAlone();
        Dictionary<string, string> expected = ReadStaticFields();
        PlayAlone();
        Dictionary<string, string> again = ReadStaticFields();
        PlayOnline("at nine", TimeSpan.FromDays(28));
        // A field is reported if it was the same after both games alone but differs now. For
        // example, "nothing", "nothing", "at nine" is a leftover, while a counter with 4, 5, 6 is
        // skipped because 4 and 5 already differ.
        string[] leftovers =
        [
            .. ReadStaticFields()
                .Where(field => expected[field.Key] == again[field.Key] && expected[field.Key] != field.Value)
                .Select(field => $"{field.Key}: {field.Value} instead of {expected[field.Key]}"),
        ];
        Assert.True(leftovers.Length == 0, string.Join('\n', leftovers));
    }

    static void PlayAlone() => Play(RecordedPlayer.All[0], LanguageSetting.English, null);

    /// <summary>
    /// Notice and time vary between calls, so that texts and times kept from one online game can be
    /// told from those of another.
    /// </summary>
    static void PlayOnline(string notice, TimeSpan later)
    {
        using TestServer server = new();
        server.Clock.Move(later);
        server.WriteSetting("Control", """{ "isClan": 0, "isEvent": 0, "isBossMode": 1 }""");
        server.WriteSetting("Notice", $$"""{ "text": "{{notice}}" }""");
        server.WriteSetting("Guides", $$"""[ { "place": "Clan", "page": "https://example.org/{{notice}}" } ]""");
        server.WriteSetting("Offers", """{ "sale": { "kind": "Coins", "from": "2027-02-01" } }""");
        Play(RecordedPlayer.Veteran, LanguageSetting.Arabic, server);
    }

    /// <summary>Visits all screens and modes, and restarts the game.</summary>
    static void Play(RecordedPlayer player, LanguageSetting language, TestServer? server)
    {
        ScreenVisitor visitor = new(TestServer.Run);
        Record.BeginGame(player.Level, player.Now);
        server?.Connect();
        visitor.Begin();
        LocalizationManager.Instance.ChangeLanguage(language);
        ScreenVisitor.StartEvents(player.Now);
        player.Prepare();
        // Without a server all places are visited, with one only the screens that use it.
        foreach (
            (string _, Action open) in server == null
                ? visitor.AllPlaces.ToArray()
                : [.. ScreenVisitor.ServerScreens.Select(visitor.GetScreen)]
        )
            visitor.Enter(open);
        // Modes can share a scene, which is then loaded only once.
        foreach (string scene in BattleMode.All.Select(static mode => mode.Scene).Distinct())
        {
            Scenes.Load(scene);
            TestServer.RunSteadily(3);
        }
        // The reset comes last, so a snapshot taken after this method shows only what has survived
        // it.
        World.Reset();
    }

    /// <summary>
    /// Maps "Type.field" to a description of its value. Constants are left out because they cannot
    /// change, and open generic types because their fields cannot be read without type arguments.
    /// The keys use short type names: two types that share both a type name and a field name would
    /// make ToDictionary throw.
    /// </summary>
    static Dictionary<string, string> ReadStaticFields() =>
        typeof(BattleManager)
            .Assembly.GetTypes()
            .Where(static type => !type.ContainsGenericParameters && !type.Name.Contains('<'))
            .SelectMany(static type =>
                type.GetFields(
                    BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly
                )
            )
            .Where(static field => !field.IsLiteral && field.FieldType != typeof(ResponseOrder))
            .Select(static field =>
                (Name: $"{field.DeclaringType!.Name}.{field.Name}", Value: Describe(field.GetValue(null), depth: 3))
            )
            .Concat(TemporaryStateTests.ReadEngineState())
            .Where(static field => !HarmlessLeftovers.Contains(field.Name))
            .ToDictionary(static field => field.Name, static field => field.Value);

    /// <summary>Names the values of all fields of an object, and the items of a list.</summary>
    static string Describe(object? value, int depth)
    {
        Type? type = value?.GetType();
        switch (value)
        {
            case null:
                return "nothing";
            // The type name is enough here, so exchanging one such object for another of the same
            // type does not count as a difference.
            case Component or GameObject or Delegate:
                return type!.Name;
            // A string is also a sequence, of characters, but should appear as plain text.
            case System.Collections.IEnumerable items and not string:
                return $"[{string.Join(", ", items.Cast<object?>().Select(item => Describe(item, depth - 1)))}]";
        }
        // Only types of the game and its engine are opened, along with generic structs such as
        // tuples and key-value pairs, whose items may be such types. Everything else, and each
        // enum, is described by its own ToString.
        bool isOwnType = type!.Assembly == typeof(BattleManager).Assembly || type.Assembly == typeof(World).Assembly;
        bool isGroup = type.IsGenericType && type.IsValueType;
        if (!(isOwnType || isGroup) || type.IsEnum)
            return $"{value}";
        // Starting from 3, a static object shows its fields, their fields and once more the fields
        // of those; objects below that are only named.
        if (depth == 0)
            return type.Name;
        IEnumerable<string> fields = type.GetFields(
                BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic
            )
            .Select(field => $"{field.Name} = {Describe(field.GetValue(value), depth - 1)}");
        return $"{type.Name} {{ {string.Join(", ", fields)} }}";
    }
}
