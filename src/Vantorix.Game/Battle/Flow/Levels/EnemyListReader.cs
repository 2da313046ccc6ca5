/*
 * Turns JSON arrays into lists of game records in which entry order is kept. The three public
 * methods each pass their own key table to the shared Read, which creates an object per entry,
 * runs the table's setters on it and then an optional finishing step for values that need several
 * keys or an adjustment. That order matters, because the finishing steps use fields the setters
 * have just filled. Problems are logged under the caller's source name instead of being thrown for
 * malformed JSON or unparsable text, so a caller may get a shorter list than the JSON holds.
 */
using System.Globalization;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Reads a wave's JSON lists of enemies, flights and rocks. Each table below maps JSON keys to fields. Numbers may also
/// be written as strings.
/// </summary>
public static class EnemyListReader
{
    /// <summary>
    /// These two names only make the tables readable. Required decides whether a missing key is
    /// logged; it does not reject the entry.
    /// </summary>
    const bool Required = true;
    const bool Optional = false;

    /// <summary>
    /// Set writes the value into the object it is given, so T has to be a class in practice: a
    /// struct would be changed only as a copy.
    /// </summary>
    sealed record Key<T>(string Name, bool IsRequired, Action<T, JsonElement> Set);

    /// <summary>
    /// Names must match the JSON exactly, including case: health is "Hp" here but "hp" for rocks.
    /// Fields without a key keep their initial value, for example FireChancePercent stays 100. The
    /// enum casts do not check that the number is a defined member. "bigEnemy" is a number, where
    /// anything but 0 means true.
    /// </summary>
    static readonly Key<EnemyData>[] EnemyKeys =
    [
        new("Hp", Required, (enemy, value) => enemy.Health = ParseInt(value)),
        new("point", Required, (enemy, value) => enemy.ScoreForKill = ParseInt(value)),
        new("isDrop", Required, (enemy, value) => enemy.CanDropPickup = ParseBool(value)),
        new("dropType", Optional, (enemy, value) => enemy.PossibleDrop = (EnemyDrop)ParseInt(value)),
        new("percentDrop", Required, (enemy, value) => enemy.DropChancePercent = ParseInt(value)),
        new("isFire", Required, (enemy, value) => enemy.IsShooter = ParseBool(value)),
        new("isLoop", Required, (enemy, value) => enemy.ShouldFireRepeatedly = ParseBool(value)),
        new("timeLoop", Required, (enemy, value) => enemy.FireInterval = ParseFloat(value)),
        new("delayStartFire", Required, (enemy, value) => enemy.FireStartDelay = ParseFloat(value)),
        new("speedBullet", Required, (enemy, value) => enemy.BulletSpeed = ParseFloat(value)),
        new("isFrozenAttack", Optional, (enemy, value) => enemy.IsFrostEnemy = ParseBool(value)),
        new("isShield", Optional, (enemy, value) => enemy.HasShieldCycle = ParseBool(value)),
        new("timeDelayShield", Optional, (enemy, value) => enemy.ShieldPhaseSeconds = ParseFloat(value)),
        new("typeEnemy", Optional, (enemy, value) => enemy.Kind = GetKnownKind(ParseInt(value))),
        new("dropBonusEnemy", Optional, (enemy, value) => enemy.CarriedDrop = (EnemyDrop)ParseInt(value)),
        new("isFireBomb", Optional, (enemy, value) => enemy.IsBomber = ParseBool(value)),
        new("elemTrailType", Optional, (enemy, value) => enemy.TrailElement = (ElementType)ParseInt(value)),
        new("elemDBombType", Optional, (enemy, value) => enemy.DeathBlastElement = (ElementType)ParseInt(value)),
        new("bigEnemy", Optional, (enemy, value) => enemy.HasBigAttack = ParseInt(value) != 0),
    ];

    /// <summary>
    /// The odd spellings are the keys looked up in the data, so correcting one here would stop it
    /// from matching. An absent optional key leaves the initial value from FlightData: without
    /// "durationTransit", SecondsBeforeSecondPath stays 1. Despite its name, "isNewApear" holds a
    /// number, so 2 gives EnemyAppearance.Shrinks.
    /// </summary>
    static readonly Key<FlightData>[] FlightKeys =
    [
        new("isCuver", Required, (flight, value) => flight.IsCurve = ParseBool(value)),
        new("loopPath", Required, (flight, value) => flight.IsLoop = ParseBool(value)),
        new("delayTimeStart", Required, (flight, value) => flight.SpawnDelay = ParseFloat(value)),
        new("durationMove", Required, (flight, value) => flight.EntrySeconds = ParseFloat(value)),
        new("hitToFly", Required, (flight, value) => flight.ShouldJumpWhenHit = ParseBool(value)),
        new("durationHit", Required, (flight, value) => flight.JumpSeconds = ParseFloat(value)),
        new("jumpToChar", Required, (flight, value) => flight.ShouldJumpAtShip = ParseBool(value)),
        new("delayJump", Optional, (flight, value) => flight.SecondsBetweenJumps = ParseFloat(value)),
        new("moveToChar", Required, (flight, value) => flight.ShouldHuntShip = ParseBool(value)),
        new("durationMoveToChar", Optional, (flight, value) => flight.HuntSeconds = ParseFloat(value)),
        new("newType", Required, (flight, value) => flight.IsEased = ParseBool(value)),
        new("flyEndless", Optional, (flight, value) => flight.SecondsBeforeRestlessJumps = ParseFloat(value)),
        new("isSquidMove", Optional, (flight, value) => flight.ShouldLunge = ParseBool(value)),
        new("timeDelayMoveSquid", Optional, (flight, value) => flight.SecondsBeforeLunging = ParseFloat(value)),
        new("durationSquidMove", Optional, (flight, value) => flight.LungeSeconds = ParseFloat(value)),
        new("durationBetweentSquidMove", Optional, (flight, value) => flight.SecondsBetweenLunges = ParseFloat(value)),
        new("isMoveRound", Optional, (flight, value) => flight.ShouldFlyPast = ParseBool(value)),
        new("isLoopMoveAroud", Optional, (flight, value) => flight.ShouldRepeatFlyPast = ParseBool(value)),
        new("delayStartMoveAround", Optional, (flight, value) => flight.SecondsBeforeFlyPast = ParseFloat(value)),
        new("delayNextMoveAround", Optional, (flight, value) => flight.SecondsBetweenFlyPasts = ParseFloat(value)),
        new("isSwapped", Optional, (flight, value) => flight.ShouldSwapWithNeighbour = ParseBool(value)),
        new("nextSwad", Optional, (flight, value) => flight.SecondsBetweenSwaps = ParseFloat(value)),
        new("isMoveType2", Optional, (flight, value) => flight.HasSecondPath = ParseBool(value)),
        new("durationTransit", Optional, (flight, value) => flight.SecondsBeforeSecondPath = ParseFloat(value)),
        new("durationMove2", Optional, (flight, value) => flight.SecondPathSeconds = ParseFloat(value)),
        new("speedMove2", Optional, (flight, value) => flight.SecondPathSpeed = ParseFloat(value)),
        new("durationNextPointV2", Optional, (flight, value) => flight.SecondsToSecondPath = ParseFloat(value)),
        new("isNewApear", Optional, (flight, value) => flight.Appearance = (EnemyAppearance)ParseInt(value)),
        new("isSwappedEnemy", Optional, (flight, value) => flight.IsInRing = ParseBool(value)),
        new("durationSwap", Optional, (flight, value) => flight.RingStepSeconds = ParseFloat(value)),
        new("totalPointSwapp", Optional, (flight, value) => flight.RingSlotCount = ParseInt(value)),
        new("idSwapp", Optional, (flight, value) => flight.OwnRingSlot = ParseInt(value)),
        new("isTeleEnemy", Optional, (flight, value) => flight.IsTeleporter = ParseBool(value)),
        new("timeBetwenMove", Optional, (flight, value) => flight.SecondsBetweenMoves = ParseFloat(value)),
        new("durationMoveTele", Optional, (flight, value) => flight.TeleporterMoveSeconds = ParseFloat(value)),
        new("protectedEne", Optional, (flight, value) => flight.IsShieldedOnEntry = ParseBool(value)),
    ];

    /// <summary>
    /// "hp" goes through ParseFloat and a cast, so a fractional value is accepted and cut off: 12.7
    /// becomes 12. The other integer keys would fail on such a value.
    /// </summary>
    static readonly Key<RockData>[] RockKeys =
    [
        new("x", Required, (rock, value) => rock.X = ParseFloat(value)),
        new("isDrop", Required, (rock, value) => rock.CanDropPickup = ParseBool(value)),
        new("point", Required, (rock, value) => rock.ScoreForKill = ParseInt(value)),
        new("type", Required, (rock, value) => rock.Size = ParseInt(value)),
        new("percentDrop", Required, (rock, value) => rock.DropChancePercent = ParseInt(value)),
        new("hp", Required, (rock, value) => rock.Health = (int)ParseFloat(value)),
        new("speed", Required, (rock, value) => rock.Speed = ParseFloat(value)),
        new("delayTime", Required, (rock, value) => rock.SpawnDelay = ParseFloat(value)),
        new("isIron", Optional, (rock, value) => rock.IsIron = ParseBool(value)),
        new("isExplose", Optional, (rock, value) => rock.IsExplosive = ParseBool(value)),
    ];

    public static List<EnemyData> ReadEnemies(string json, string source) => Read(json, source, EnemyKeys);

    public static List<FlightData> ReadFlights(string json, string source) =>
        Read(
            json,
            source,
            FlightKeys,
            static (flight, record) =>
            {
                // Each path has its own count key. The suffix is appended to the whole prefix, so
                // the second path's first point is read from "xV20" and "yV20".
                flight.EntryPoints = ReadPoints(record, "totalPaths", "x", "y");
                flight.SecondPathPoints = ReadPoints(record, "totalPathsV2", "xV2", "yV2");
                // RingSlotCount was filled from "totalPointSwapp" by the key table; if that key is
                // absent it is 0 and the ring gets no slots.
                flight.RingSlots = ReadRingSlots(record, flight.RingSlotCount);
            }
        );

    /// <summary>
    /// The bonus is added to the "percentDrop" already read: 10 percent and size 2 give 10 + 3 * 2
    /// = 16.
    /// </summary>
    public static List<RockData> ReadRocks(string json, string source) =>
        // Large rocks drop more often.
        Read(json, source, RockKeys, static (rock, _) => rock.DropChancePercent += 3 * rock.Size);

    /// <param name="source">Where the JSON comes from, for error messages.</param>
    /// <param name="finish">Sets what does not correspond to a single key.</param>
    static List<T> Read<T>(string json, string source, Key<T>[] keys, Action<T, JsonElement>? finish = null)
        where T : new()
    {
        List<T> records = [];
        try
        {
            using JsonDocument document = JsonDocument.Parse(json);
            // The whole text is parsed before this loop, so a syntax error anywhere yields an
            // empty list, not a partial one.
            foreach (JsonElement record in document.RootElement.EnumerateArray())
            {
                T item = new();
                // Setters run in table order, whatever the order of keys in the JSON.
                foreach (Key<T> key in keys)
                {
                    // A key that is present with the value null is not treated as missing: its
                    // text is empty, so parsing it as a number or bool throws.
                    if (record.TryGetProperty(key.Name, out JsonElement value))
                        key.Set(item, value);
                    else if (key.IsRequired)
                        Log.Error($"{source}: entry {records.Count + 1} lacks \"{key.Name}\"");
                }
                // Runs before the item is added, so an entry whose finishing step throws is left
                // out of the list.
                finish?.Invoke(item, record);
                records.Add(item);
            }
        }
        catch (Exception error) when (error is JsonException or FormatException or InvalidOperationException)
        {
            // An unreadable value, a root that is not an array or an entry that is not an object
            // ends the reading here. If the third entry has a bad number, the first two are
            // returned, and the third and all later ones are dropped.
            Log.Error($"{source}: {error.Message}");
        }
        return records;
    }

    /// <summary>
    /// Replaces a kind outside 0 to 21 with 0, so 21 is kept while 22 and -1 both become 0.
    /// </summary>
    static int GetKnownKind(int kind)
    {
        const int LastKind = 21;
        return kind is >= 0 and <= LastKind ? kind : 0;
    }

    /// <summary>Reads points from numbered keys, such as "x0", "y0", "x1" and "y1".</summary>
    static Vector2[] ReadPoints(JsonElement record, string countKey, string x, string y)
    {
        // Without the count key the result is an empty array, even if numbered coordinates exist;
        // the count alone decides how many are read.
        int count = record.TryGetProperty(countKey, out JsonElement number) ? ParseInt(number) : 0;
        Vector2[] points = new Vector2[count];
        for (int i = 0; i < count; i++)
            points[i] = new Vector2(ReadCoordinate(record, x + i), ReadCoordinate(record, y + i));
        return points;
    }

    /// <summary>
    /// A missing coordinate counts as 0 and is not logged.
    /// </summary>
    static float ReadCoordinate(JsonElement record, string key) =>
        record.TryGetProperty(key, out JsonElement value) ? ParseFloat(value) : 0;

    /// <summary>
    /// Reads "ID0" up to "ID" + (count - 1) in order; a missing one becomes slot 0.
    /// </summary>
    static int[] ReadRingSlots(JsonElement record, int count)
    {
        int[] slots = new int[count];
        for (int i = 0; i < count; i++)
            slots[i] = record.TryGetProperty("ID" + i, out JsonElement slot) ? ParseInt(slot) : 0;
        return slots;
    }

    /// <summary>
    /// ToString gives the bare text for a JSON number and a JSON string alike, which is why both
    /// forms work. Text with a fraction, such as "1.5", throws a FormatException.
    /// </summary>
    static int ParseInt(JsonElement value) => int.Parse(value.ToString(), CultureInfo.InvariantCulture);

    /// <summary>
    /// The invariant culture keeps "0.5" readable on systems whose decimal separator is a comma.
    /// </summary>
    static float ParseFloat(JsonElement value) => float.Parse(value.ToString(), CultureInfo.InvariantCulture);

    /// <summary>
    /// Accepts true and false as JSON literals or as strings in any case, but not 0 or 1, which
    /// throw a FormatException.
    /// </summary>
    static bool ParseBool(JsonElement value) => bool.Parse(value.ToString());
}
