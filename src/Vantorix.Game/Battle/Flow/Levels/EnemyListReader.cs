using System.Globalization;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Reads a wave's JSON lists of enemies, flights and rocks. Each table below maps JSON keys to fields. Numbers may also
/// be written as strings.
/// </summary>
public static class EnemyListReader
{
    const bool Required = true;
    const bool Optional = false;

    sealed record Key<T>(string Name, bool Required, Action<T, JsonElement> Set);

    static readonly Key<EnemyData>[] EnemyKeys =
    [
        new("Hp", Required, (enemy, value) => enemy.Health = Int(value)),
        new("point", Required, (enemy, value) => enemy.ScoreForKill = Int(value)),
        new("isDrop", Required, (enemy, value) => enemy.CanDropPickup = Bool(value)),
        new("dropType", Optional, (enemy, value) => enemy.PossibleDrop = (EnemyDrop)Int(value)),
        new("percentDrop", Required, (enemy, value) => enemy.DropChancePercent = Int(value)),
        new("isFire", Required, (enemy, value) => enemy.IsShooter = Bool(value)),
        new("isLoop", Required, (enemy, value) => enemy.ShouldFireRepeatedly = Bool(value)),
        new("timeLoop", Required, (enemy, value) => enemy.FireInterval = Float(value)),
        new("delayStartFire", Required, (enemy, value) => enemy.FireStartDelay = Float(value)),
        new("speedBullet", Required, (enemy, value) => enemy.BulletSpeed = Float(value)),
        new("isFrozenAttack", Optional, (enemy, value) => enemy.IsFrostEnemy = Bool(value)),
        new("isShield", Optional, (enemy, value) => enemy.HasShieldCycle = Bool(value)),
        new("timeDelayShield", Optional, (enemy, value) => enemy.ShieldPhaseSeconds = Float(value)),
        new("typeEnemy", Optional, (enemy, value) => enemy.Kind = KnownKind(Int(value))),
        new("dropBonusEnemy", Optional, (enemy, value) => enemy.CarriedDrop = (EnemyDrop)Int(value)),
        new("isFireBomb", Optional, (enemy, value) => enemy.IsBomber = Bool(value)),
        new("elemTrailType", Optional, (enemy, value) => enemy.TrailElement = (ElementType)Int(value)),
        new("elemDBombType", Optional, (enemy, value) => enemy.DeathBlastElement = (ElementType)Int(value)),
        new("bigEnemy", Optional, (enemy, value) => enemy.BigAttackFlag = Int(value)),
    ];

    static readonly Key<FlightData>[] FlightKeys =
    [
        new("isCuver", Required, (flight, value) => flight.IsCurve = Bool(value)),
        new("loopPath", Required, (flight, value) => flight.IsLoop = Bool(value)),
        new("delayTimeStart", Required, (flight, value) => flight.SpawnDelay = Float(value)),
        new("durationMove", Required, (flight, value) => flight.EntrySeconds = Float(value)),
        new("hitToFly", Required, (flight, value) => flight.ShouldJumpWhenHit = Bool(value)),
        new("durationHit", Required, (flight, value) => flight.JumpSeconds = Float(value)),
        new("jumpToChar", Required, (flight, value) => flight.ShouldJumpAtShip = Bool(value)),
        new("delayJump", Optional, (flight, value) => flight.SecondsBetweenJumps = Float(value)),
        new("moveToChar", Required, (flight, value) => flight.ShouldHuntShip = Bool(value)),
        new("durationMoveToChar", Optional, (flight, value) => flight.HuntSeconds = Float(value)),
        new("newType", Required, (flight, value) => flight.IsEased = Bool(value)),
        new("flyEndless", Optional, (flight, value) => flight.SecondsBeforeRestless = Float(value)),
        new("isSquidMove", Optional, (flight, value) => flight.ShouldLunge = Bool(value)),
        new("timeDelayMoveSquid", Optional, (flight, value) => flight.SecondsBeforeLunging = Float(value)),
        new("durationSquidMove", Optional, (flight, value) => flight.LungeSeconds = Float(value)),
        new("durationBetweentSquidMove", Optional, (flight, value) => flight.SecondsBetweenLunges = Float(value)),
        new("isMoveRound", Optional, (flight, value) => flight.ShouldFlyPast = Bool(value)),
        new("isLoopMoveAroud", Optional, (flight, value) => flight.ShouldRepeatFlyPast = Bool(value)),
        new("delayStartMoveAround", Optional, (flight, value) => flight.SecondsBeforeFlyPast = Float(value)),
        new("delayNextMoveAround", Optional, (flight, value) => flight.SecondsBetweenFlyPasts = Float(value)),
        new("isSwapped", Optional, (flight, value) => flight.ShouldSwapWithNeighbour = Bool(value)),
        new("nextSwad", Optional, (flight, value) => flight.SecondsBetweenSwaps = Float(value)),
        new("isMoveType2", Optional, (flight, value) => flight.HasSecondPath = Bool(value)),
        new("durationTransit", Optional, (flight, value) => flight.SecondsBeforeSecondPath = Float(value)),
        new("durationMove2", Optional, (flight, value) => flight.SecondPathSeconds = Float(value)),
        new("speedMove2", Optional, (flight, value) => flight.SecondPathSpeed = Float(value)),
        new("durationNextPointV2", Optional, (flight, value) => flight.SecondsToSecondPath = Float(value)),
        new("isNewApear", Optional, (flight, value) => flight.Appearance = (EnemyAppearance)Int(value)),
        new("isSwappedEnemy", Optional, (flight, value) => flight.IsInRing = Bool(value)),
        new("durationSwap", Optional, (flight, value) => flight.RingStepSeconds = Float(value)),
        new("totalPointSwapp", Optional, (flight, value) => flight.RingSlotCount = Int(value)),
        new("idSwapp", Optional, (flight, value) => flight.OwnRingSlot = Int(value)),
        new("isTeleEnemy", Optional, (flight, value) => flight.IsTeleporter = Bool(value)),
        new("timeBetwenMove", Optional, (flight, value) => flight.SecondsBetweenMoves = Float(value)),
        new("durationMoveTele", Optional, (flight, value) => flight.TeleporterMoveSeconds = Float(value)),
        new("protectedEne", Optional, (flight, value) => flight.IsShieldedOnEntry = Bool(value)),
    ];

    static readonly Key<RockData>[] RockKeys =
    [
        new("x", Required, (rock, value) => rock.X = Float(value)),
        new("isDrop", Required, (rock, value) => rock.CanDropPickup = Bool(value)),
        new("point", Required, (rock, value) => rock.ScoreForKill = Int(value)),
        new("type", Required, (rock, value) => rock.Size = Int(value)),
        new("percentDrop", Required, (rock, value) => rock.DropChancePercent = Int(value)),
        new("hp", Required, (rock, value) => rock.Health = (int)Float(value)),
        new("speed", Required, (rock, value) => rock.Speed = Float(value)),
        new("delayTime", Required, (rock, value) => rock.SpawnDelay = Float(value)),
        new("isIron", Optional, (rock, value) => rock.IsIron = Bool(value)),
        new("isExplose", Optional, (rock, value) => rock.IsExplosive = Bool(value)),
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
                flight.RingSlots = RingSlots(record, flight.RingSlotCount);
            }
        );

    public static List<RockData> Rocks(string json, string source) =>
        // Large rocks drop more often.
        Read(json, source, RockKeys, static (rock, _) => rock.DropChancePercent += 3 * rock.Size);

    /// <param name="finish">Sets what does not correspond to a single key.</param>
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

    static int KnownKind(int kind)
    {
        const int LastKind = 21;
        return kind is >= 0 and <= LastKind ? kind : 0;
    }

    /// <summary>Reads points from numbered keys, such as "x0", "y0", "x1" and "y1".</summary>
    static Vector2[] Points(JsonElement record, string countKey, string x, string y)
    {
        int count = record.TryGetProperty(countKey, out JsonElement number) ? Int(number) : 0;
        Vector2[] points = new Vector2[count];
        for (int i = 0; i < count; i++)
            points[i] = new Vector2(Coordinate(record, x + i), Coordinate(record, y + i));
        return points;
    }

    static float Coordinate(JsonElement record, string key) =>
        record.TryGetProperty(key, out JsonElement value) ? Float(value) : 0;

    static int[] RingSlots(JsonElement record, int count)
    {
        int[] slots = new int[count];
        for (int i = 0; i < count; i++)
            slots[i] = record.TryGetProperty("ID" + i, out JsonElement slot) ? Int(slot) : 0;
        return slots;
    }

    static int Int(JsonElement value) => int.Parse(value.ToString(), CultureInfo.InvariantCulture);

    static float Float(JsonElement value) => float.Parse(value.ToString(), CultureInfo.InvariantCulture);

    static bool Bool(JsonElement value) => bool.Parse(value.ToString());
}
