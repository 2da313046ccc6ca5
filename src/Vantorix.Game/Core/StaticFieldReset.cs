using System.Collections;
using System.Reflection;

namespace Vantorix.Game;

/// <summary>
/// When the game restarts in the same process, resets the static fields that screens share during a run. They get the
/// values that they had at the start, so their classes need no code for it.
/// </summary>
static class StaticFieldReset
{
    /// <summary>In any order.</summary>
    internal static readonly Type[] ResetTypes =
    [
        typeof(ActiveBoosters),
        typeof(BattleEquipment),
        typeof(BossRewards),
        typeof(CurrentBattle),
        typeof(CurrentChallenge),
        typeof(CurrentTrial),
        typeof(RunningMission),
        typeof(BattleDrops),
        typeof(EventRuns),
        typeof(FleetTables),
        typeof(GameRelease),
        typeof(HuntProgress),
        typeof(LastBattle),
        typeof(MatchBoosts),
        typeof(NextScreen),
        typeof(OpenScreens),
        typeof(PlanetStones),
        typeof(RetryGift),
        typeof(ServerAnnouncements),
        typeof(SessionNotices),
        typeof(WorldBossStatus),
        typeof(SlowMotion),
        typeof(WheelEvent),
        typeof(LuckyWheelSpins),
        typeof(TutorialProgress),
        typeof(UnreadMail),
        typeof(PlayerSession),
        typeof(GameSettings),
        typeof(OperatorSettings),
        typeof(PlayerSegments),
        typeof(SessionRunner),
        typeof(BoosterStock),
        typeof(SalePackSchedule),
        typeof(MatchRecords),
        typeof(PlayerEnergy),
        typeof(BattleSkins),
        typeof(BattleEarnings),
        typeof(Battlefield),
        typeof(BattleManager),
        typeof(BattleExpertItems),
        typeof(Revives),
        typeof(AchievementManager),
        typeof(MilestoneRewards),
        typeof(BossRushState),
        typeof(HomeScreen),
        typeof(GameNumbers),
        typeof(Wallet),
        typeof(LastKillEffect),
    ];

    const BindingFlags StaticFields = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    static readonly List<(FieldInfo Field, object? Value)> InitialValues = [];

    /// <summary>Remembers the initial values, and restores them when the game restarts.</summary>
    public static void Register()
    {
        if (InitialValues.Count > 0)
            return;
        foreach (Type type in ResetTypes)
        {
            foreach (FieldInfo field in type.GetFields(StaticFields).Where(CanRestore))
                InitialValues.Add((field, Copy(GetValue(field))));
        }
        World.OnReset(Restore);
    }

    /// <summary>A class with other read-only objects must reset them itself.</summary>
    static bool CanRestore(FieldInfo field)
    {
        Type type = field.FieldType;
        bool canBeRefilled = type.IsValueType || type.IsArray || typeof(IList).IsAssignableFrom(type);
        return !field.IsLiteral && (canBeRefilled || !field.IsInitOnly);
    }

    /// <summary>Returns the value of a field. For a table of ships, returns the array inside.</summary>
    static object? GetValue(FieldInfo field)
    {
        object? value = field.GetValue(null);
        return value is IShipTable table ? table.Elements : value;
    }

    static object? Copy(object? value) =>
        value switch
        {
            Array array => array.Clone(),
            IList list => list.Cast<object>().ToList(),
            _ => value,
        };

    /// <summary>Arrays and lists are filled again instead of replaced, because they can be read-only fields.</summary>
    static void Restore()
    {
        foreach ((FieldInfo field, object? initialValue) in InitialValues)
        {
            if (initialValue is Array array)
                array.CopyTo((Array)GetValue(field)!, 0);
            else if (initialValue is List<object> items)
                Fill((IList)GetValue(field)!, items);
            else if (!field.IsInitOnly)
                field.SetValue(null, initialValue);
        }
    }

    static void Fill(IList list, List<object> items)
    {
        list.Clear();
        items.ForEach(item => list.Add(item));
    }
}
