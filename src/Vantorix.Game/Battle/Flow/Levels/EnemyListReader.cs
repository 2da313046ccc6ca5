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

    static readonly Key<EnemyObject>[] EnemyKeys =
    [
        new("Hp", true, (e, v) => e.hp = Int(v)),
        new("point", true, (e, v) => e.pointForDie = Int(v)),
        new("isDrop", true, (e, v) => e.dropBonus = Bool(v)),
        new("dropType", false, (e, v) => e.dropType = (DropBonusEnemy)Int(v)),
        new("percentDrop", true, (e, v) => e.percentBonus = Int(v)),
        new("isFire", true, (e, v) => e.isFire = Bool(v)),
        new("isLoop", true, (e, v) => e.isLoop = Bool(v)),
        new("timeLoop", true, (e, v) => e.timeLoop = Float(v)),
        new("delayStartFire", true, (e, v) => e.delayStartFire = Float(v)),
        new("speedBullet", true, (e, v) => e.speedBullet = Float(v)),
        new("isFrozenAttack", false, (e, v) => e.isFrozenAttack = Bool(v)),
        new("isShield", false, (e, v) => e.isShield = Bool(v)),
        new("timeDelayShield", false, (e, v) => e.timeDelayShield = Float(v)),
        new("typeEnemy", false, (e, v) => e.typeEnemy = Int(v) is >= 0 and <= 21 and var type ? type : 0),
        new("dropBonusEnemy", false, (e, v) => e.dropBonusEnemy = (DropBonusEnemy)Int(v)),
        new("isFireBomb", false, (e, v) => e.isFireBomb = Bool(v)),
        new("elemTrailType", false, (e, v) => e.elemTrailType = (ElementType)Int(v)),
        new("elemDBombType", false, (e, v) => e.elemDBombType = (ElementType)Int(v)),
        new("bigEnemy", false, (e, v) => e.bigEnemy = Int(v)),
    ];

    static readonly Key<EnemyFlyObject>[] FlightKeys =
    [
        new("isCuver", true, (f, v) => f.isCurve = Bool(v)),
        new("loopPath", true, (f, v) => f.loopPath = Bool(v)),
        new("delayTimeStart", true, (f, v) => f.delayTimeStart = Float(v)),
        new("durationMove", true, (f, v) => f.durationMove = Float(v)),
        new("hitToFly", true, (f, v) => f.hitTofly = Bool(v)),
        new("durationHit", true, (f, v) => f.durationHit = Float(v)),
        new("jumpToChar", true, (f, v) => f.jumpToChar = Bool(v)),
        new("delayJump", false, (f, v) => f.delayJump = Float(v)),
        new("moveToChar", true, (f, v) => f.moveToChar = Bool(v)),
        new("durationMoveToChar", false, (f, v) => f.durationMoveToChar = Float(v)),
        new("newType", true, (f, v) => f.newType = Bool(v)),
        new("flyEndless", false, (f, v) => f.flyEndless = Float(v)),
        new("isSquidMove", false, (f, v) => f.isSquidMove = Bool(v)),
        new("timeDelayMoveSquid", false, (f, v) => f.timeDelayMoveSquid = Float(v)),
        new("durationSquidMove", false, (f, v) => f.durationSquidMove = Float(v)),
        new("durationBetweentSquidMove", false, (f, v) => f.durationBetweenSquidMove = Float(v)),
        new("isMoveRound", false, (f, v) => f.isMoveRound = Bool(v)),
        new("isLoopMoveAroud", false, (f, v) => f.isLoopMoveAround = Bool(v)),
        new("delayStartMoveAround", false, (f, v) => f.delayStartMoveAround = Float(v)),
        new("delayNextMoveAround", false, (f, v) => f.delayNextMoveAround = Float(v)),
        new("isSwapped", false, (f, v) => f.isSwapped = Bool(v)),
        new("nextSwad", false, (f, v) => f.nextSwap = Float(v)),
        new("isMoveType2", false, (f, v) => f.isMoveType2 = Bool(v)),
        new("durationTransit", false, (f, v) => f.durationTransit = Float(v)),
        new("durationMove2", false, (f, v) => f.durationMove2 = Float(v)),
        new("speedMove2", false, (f, v) => f.speedMove2 = Float(v)),
        new("durationNextPointV2", false, (f, v) => f.durationNextPointV2 = Float(v)),
        new("isNewApear", false, (f, v) => f.isNewAppear = (EnemyAppearance)Int(v)),
        new("isSwappedEnemy", false, (f, v) => f.isSwappedEnemy = Bool(v)),
        new("durationSwap", false, (f, v) => f.durationSwap = Float(v)),
        new("totalPointSwapp", false, (f, v) => f.totalPointSwap = Int(v)),
        new("idSwapp", false, (f, v) => f.idSwap = Int(v)),
        new("isTeleEnemy", false, (f, v) => f.isTeleEnemy = Bool(v)),
        new("timeBetwenMove", false, (f, v) => f.timeBetweenMove = Float(v)),
        new("durationMoveTele", false, (f, v) => f.durationMoveTele = Float(v)),
        new("protectedEne", false, (f, v) => f.protectedEne = Bool(v)),
    ];

    static readonly Key<StoneObject>[] RockKeys =
    [
        new("x", true, (s, v) => s.x = Float(v)),
        new("isDrop", true, (s, v) => s.isDrop = Bool(v)),
        new("point", true, (s, v) => s.point = Int(v)),
        new("type", true, (s, v) => s.type = Int(v)),
        new("percentDrop", true, (s, v) => s.percentDrop = Int(v)),
        new("hp", true, (s, v) => s.hp = (int)Float(v)),
        new("speed", true, (s, v) => s.speed = Float(v)),
        new("delayTime", true, (s, v) => s.delayTime = Float(v)),
        new("isIron", false, (s, v) => s.isIron = Bool(v)),
        new("isExplose", false, (s, v) => s.isExplosive = Bool(v)),
    ];

    public static List<EnemyObject> Enemies(string json, string source) => Read(json, source, EnemyKeys, null);

    public static List<EnemyFlyObject> Flights(string json, string source) =>
        Read(
            json,
            source,
            FlightKeys,
            static (flight, record) =>
            {
                flight.paths = Points(record, "totalPaths", "x", "y");
                flight.pathsV2 = Points(record, "totalPathsV2", "xV2", "yV2");
                flight.pathsPointSwap =
                [
                    .. Enumerable
                        .Range(0, flight.totalPointSwap)
                        .Select(i => record.TryGetProperty("ID" + i, out JsonElement id) ? Int(id) : 0),
                ];
            }
        );

    public static List<StoneObject> Rocks(string json, string source) =>
        Read(json, source, RockKeys, static (rock, _) => rock.percentDrop += 3 * rock.type);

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
