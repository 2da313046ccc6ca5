using System.Globalization;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Reads a wave's JSON lists of enemies, flights and rocks. Each table below maps a JSON key to a field; values may be
/// numbers or strings.
/// </summary>
public static class EnemyListReader
{
    sealed record Key<T>(string Name, bool Required, Action<T, JsonElement> Set);

    static readonly Key<EnemyData>[] EnemyKeys =
    [
        new("Hp", true, (e, v) => e.Hp = Int(v)),
        new("point", true, (e, v) => e.ScoreForKill = Int(v)),
        new("isDrop", true, (e, v) => e.CanDropPickup = Bool(v)),
        new("dropType", false, (e, v) => e.PossibleDrop = (EnemyDrop)Int(v)),
        new("percentDrop", true, (e, v) => e.DropChancePercent = Int(v)),
        new("isFire", true, (e, v) => e.IsShooter = Bool(v)),
        new("isLoop", true, (e, v) => e.ShouldFireRepeatedly = Bool(v)),
        new("timeLoop", true, (e, v) => e.FireInterval = Float(v)),
        new("delayStartFire", true, (e, v) => e.FireStartDelay = Float(v)),
        new("speedBullet", true, (e, v) => e.BulletSpeed = Float(v)),
        new("isFrozenAttack", false, (e, v) => e.IsFrostEnemy = Bool(v)),
        new("isShield", false, (e, v) => e.HasShieldCycle = Bool(v)),
        new("timeDelayShield", false, (e, v) => e.ShieldPhaseSeconds = Float(v)),
        new("typeEnemy", false, (e, v) => e.Kind = Int(v) is >= 0 and <= 21 and var type ? type : 0),
        new("dropBonusEnemy", false, (e, v) => e.CarriedDrop = (EnemyDrop)Int(v)),
        new("isFireBomb", false, (e, v) => e.IsBomber = Bool(v)),
        new("elemTrailType", false, (e, v) => e.TrailElement = (ElementType)Int(v)),
        new("elemDBombType", false, (e, v) => e.DeathBlastElement = (ElementType)Int(v)),
        new("bigEnemy", false, (e, v) => e.BigAttackFlag = Int(v)),
    ];

    static readonly Key<FlightData>[] FlightKeys =
    [
        new("isCuver", true, (f, v) => f.IsCurve = Bool(v)),
        new("loopPath", true, (f, v) => f.IsLoop = Bool(v)),
        new("delayTimeStart", true, (f, v) => f.SpawnDelay = Float(v)),
        new("durationMove", true, (f, v) => f.EntrySeconds = Float(v)),
        new("hitToFly", true, (f, v) => f.ShouldJumpWhenHit = Bool(v)),
        new("durationHit", true, (f, v) => f.JumpSeconds = Float(v)),
        new("jumpToChar", true, (f, v) => f.ShouldJumpAtShip = Bool(v)),
        new("delayJump", false, (f, v) => f.SecondsBetweenJumps = Float(v)),
        new("moveToChar", true, (f, v) => f.ShouldHuntShip = Bool(v)),
        new("durationMoveToChar", false, (f, v) => f.HuntSeconds = Float(v)),
        new("newType", true, (f, v) => f.IsEased = Bool(v)),
        new("flyEndless", false, (f, v) => f.SecondsBeforeRestless = Float(v)),
        new("isSquidMove", false, (f, v) => f.ShouldLunge = Bool(v)),
        new("timeDelayMoveSquid", false, (f, v) => f.SecondsBeforeLunging = Float(v)),
        new("durationSquidMove", false, (f, v) => f.LungeSeconds = Float(v)),
        new("durationBetweentSquidMove", false, (f, v) => f.SecondsBetweenLunges = Float(v)),
        new("isMoveRound", false, (f, v) => f.ShouldFlyPast = Bool(v)),
        new("isLoopMoveAroud", false, (f, v) => f.ShouldRepeatFlyPast = Bool(v)),
        new("delayStartMoveAround", false, (f, v) => f.SecondsBeforeFlyPast = Float(v)),
        new("delayNextMoveAround", false, (f, v) => f.SecondsBetweenFlyPasts = Float(v)),
        new("isSwapped", false, (f, v) => f.ShouldSwapWithNeighbour = Bool(v)),
        new("nextSwad", false, (f, v) => f.SecondsBetweenSwaps = Float(v)),
        new("isMoveType2", false, (f, v) => f.HasSecondPath = Bool(v)),
        new("durationTransit", false, (f, v) => f.SecondsBeforeSecondPath = Float(v)),
        new("durationMove2", false, (f, v) => f.SecondPathSeconds = Float(v)),
        new("speedMove2", false, (f, v) => f.SecondPathSpeed = Float(v)),
        new("durationNextPointV2", false, (f, v) => f.SecondsToSecondPath = Float(v)),
        new("isNewApear", false, (f, v) => f.Appearance = (EnemyAppearance)Int(v)),
        new("isSwappedEnemy", false, (f, v) => f.IsInRing = Bool(v)),
        new("durationSwap", false, (f, v) => f.RingStepSeconds = Float(v)),
        new("totalPointSwapp", false, (f, v) => f.RingSlotCount = Int(v)),
        new("idSwapp", false, (f, v) => f.OwnRingSlot = Int(v)),
        new("isTeleEnemy", false, (f, v) => f.IsTeleporter = Bool(v)),
        new("timeBetwenMove", false, (f, v) => f.SecondsBetweenMoves = Float(v)),
        new("durationMoveTele", false, (f, v) => f.TeleporterMoveSeconds = Float(v)),
        new("protectedEne", false, (f, v) => f.IsShieldedOnEntry = Bool(v)),
    ];

    static readonly Key<RockData>[] RockKeys =
    [
        new("x", true, (s, v) => s.X = Float(v)),
        new("isDrop", true, (s, v) => s.CanDropBonus = Bool(v)),
        new("point", true, (s, v) => s.ScoreForKill = Int(v)),
        new("type", true, (s, v) => s.Size = Int(v)),
        new("percentDrop", true, (s, v) => s.DropChancePercent = Int(v)),
        new("hp", true, (s, v) => s.Hp = (int)Float(v)),
        new("speed", true, (s, v) => s.Speed = Float(v)),
        new("delayTime", true, (s, v) => s.SpawnDelay = Float(v)),
        new("isIron", false, (s, v) => s.IsIron = Bool(v)),
        new("isExplose", false, (s, v) => s.IsExplosive = Bool(v)),
    ];

    public static List<EnemyData> Enemies(string json, string source) => Read(json, source, EnemyKeys, null);

    public static List<FlightData> Flights(string json, string source) =>
        Read(
            json,
            source,
            FlightKeys,
            static (flight, record) =>
            {
                flight.EntryPoints = Points(record, "totalPaths", "x", "y");
                flight.SecondPathPoints = Points(record, "totalPathsV2", "xV2", "yV2");
                flight.RingSlots =
                [
                    .. Enumerable
                        .Range(0, flight.RingSlotCount)
                        .Select(i => record.TryGetProperty("ID" + i, out JsonElement id) ? Int(id) : 0),
                ];
            }
        );

    public static List<RockData> Rocks(string json, string source) =>
        Read(json, source, RockKeys, static (rock, _) => rock.DropChancePercent += 3 * rock.Size);

    static List<T> Read<T>(string json, string source, Key<T>[] keys, Action<T, JsonElement>? finish)
        where T : new()
    {
        List<T> records = [];
        try
        {
            using JsonDocument document = JsonDocument.Parse(json);
            foreach (JsonElement record in document.RootElement.EnumerateArray())
            {
                T item = new();
                foreach (Key<T> key in keys)
                {
                    if (record.TryGetProperty(key.Name, out JsonElement value))
                        key.Set(item, value);
                    else if (key.Required)
                        Log.Error($"{source}: entry {records.Count + 1} lacks \"{key.Name}\"");
                }
                finish?.Invoke(item, record);
                records.Add(item);
            }
        }
        catch (Exception error) when (error is JsonException or FormatException or InvalidOperationException)
        {
            Log.Error($"{source}: {error.Message}");
        }
        return records;
    }

    static Vector2[] Points(JsonElement record, string total, string x, string y)
    {
        int count = record.TryGetProperty(total, out JsonElement number) ? Int(number) : 0;
        Vector2[] points = new Vector2[count];
        for (int i = 0; i < count; i++)
            points[i] = new Vector2(Coordinate(record, x + i), Coordinate(record, y + i));
        return points;
    }

    static float Coordinate(JsonElement record, string key) =>
        record.TryGetProperty(key, out JsonElement value) ? Float(value) : 0;

    static int Int(JsonElement value) => int.Parse(value.ToString(), CultureInfo.InvariantCulture);

    static float Float(JsonElement value) => float.Parse(value.ToString(), CultureInfo.InvariantCulture);

    static bool Bool(JsonElement value) => bool.Parse(value.ToString());
}
