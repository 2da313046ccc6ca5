using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A cell of the bot's grid of safe zones. It counts as safe unless something touches it or is about to.
/// </summary>
public sealed class SafetySensor : Component
{
    public int EnemyContactCount;
    public PlayerBot Bot = null!;
    public BoxCollider Area = null!;

    protected override void OnContactBegin(Contact contact) => OnTouched(contact);

    protected override void OnContactStay(Contact contact) => OnTouched(contact);

    void OnTouched(Contact contact)
    {
        if (contact.Layer != CollisionLayers.Enemy && contact.Layer != CollisionLayers.EnemyBullet)
            return;
        if (contact.Object.Get<Enemy>() != null || contact.Object.Get<Rock>() != null)
            EnemyContactCount++;
        Bot.StartRoutine(Bot.MarkBrieflyUnsafe(Area, 3 * Bot.UnsafeSeconds));
    }
}

// The grid of safe zones, an alternative to evading bullets one by one: each cell is a collider, which is switched off
// for a moment when a bullet comes near. The grid only exists if ShouldUseSafeZones is set.
public sealed partial class PlayerBot
{
    public int SensorColumnCount = 20;
    public float SensorHeight = 1;
    public float BulletLookAheadFactor = 15;
    public float UnsafeSeconds = 0.2f;
    public int SensorLayerMask = 1 << CollisionLayers.Zone;
    public Vector2 BulletCastSize = new(0.3f);

    public readonly List<SafetySensor> Sensors = [];
    readonly List<Collider> safeZones = [];
    readonly Dictionary<EnemyBullet, Vector2> lastBulletPositions = [];
    readonly CastHit[] castHits = new CastHit[32];

    /// <summary>The cell that enemies have touched most in this wave. The bot then shoots at what is near it.</summary>
    SafetySensor? busiestSensor;

    void BuildSensors()
    {
        foreach (SafetySensor sensor in Sensors)
            sensor.GameObject.Destroy();
        Sensors.Clear();
        // Round down to an even number.
        SensorColumnCount -= SensorColumnCount % 2;
        float width = ScreenWidth / SensorColumnCount;
        Transform.Position = new Vector2(width / 2 - ScreenWidth / 2, -ScreenHeight / 2);
        for (int row = 0; row < (int)(ScreenHeight / SensorHeight); row++)
        {
            for (int column = 0; column < SensorColumnCount; column++)
            {
                SafetySensor sensor = CreateSensor(width);
                sensor.Transform.LocalPosition = new Vector2(width * column, SensorHeight * (row + 0.5f));
                Sensors.Add(sensor);
            }
        }
    }

    /// <summary>Neighbouring cells overlap a little, so that nothing slips between them.</summary>
    public SafetySensor CreateSensor(float sensorWidth)
    {
        GameObject cell = new("Sensor", active: false, Transform)
        {
            Layer = System.Numerics.BitOperations.Log2((uint)SensorLayerMask),
        };
        SafetySensor sensor = cell.Add<SafetySensor>();
        sensor.Bot = this;
        sensor.Area = cell.Add<BoxCollider>();
        sensor.Area.Size = new Vector2(sensorWidth * 1.4f, SensorHeight * 1.2f);
        cell.SetActive(true);
        return sensor;
    }

    /// <summary>Marks the cells ahead of each bullet as unsafe.</summary>
    public void MarkBulletPathsUnsafe()
    {
        if (!ShouldUseSafeZones)
            return;
        foreach (EnemyBullet bullet in GameObject.FindAll<EnemyBullet>())
        {
            Vector2 position = bullet.Transform.Position;
            if (lastBulletPositions.TryGetValue(bullet, out Vector2 lastPosition))
                MarkCellsUnsafe(position, position - lastPosition);
            lastBulletPositions[bullet] = position;
        }
        int bulletCount = PatternField.FindInCircle(Vector2.Zero, ScreenHeight, nearBullets);
        for (int i = bulletCount - 1; i >= 0; i--)
        {
            BulletHandle bullet = nearBullets[i];
            Vector2 movement = Angles.ToDirection(bullet.Heading + 90) * bullet.Speed * PlanIntervalSeconds;
            MarkCellsUnsafe(bullet.Position, movement);
        }
    }

    void MarkCellsUnsafe(Vector2 from, Vector2 movement)
    {
        float length = movement.Length();
        if (length <= 0)
            return;
        Vector2 direction = movement / length;
        float distance = length * BulletLookAheadFactor;
        int count = Physics.BoxCastAll(from, BulletCastSize, 0, direction, distance, castHits, SensorLayerMask);
        for (int i = 0; i < count; i++)
        {
            if (castHits[i].Object.Get<SafetySensor>() != null)
                StartRoutine(MarkBrieflyUnsafe(castHits[i].Collider, UnsafeSeconds));
        }
    }

    /// <summary>Switches a cell's collider off for some seconds.</summary>
    public IEnumerator MarkBrieflyUnsafe(Collider area, float seconds)
    {
        area.Enabled = false;
        yield return Wait.Seconds(seconds);
        if (area.Exists())
            area.Enabled = true;
    }

    void ListSafeZones()
    {
        safeZones.Clear();
        foreach (SafetySensor sensor in Sensors)
        {
            if (CanIgnoreDangers || sensor.Area.Enabled)
                safeZones.Add(sensor.Area);
        }
    }

    void GoToSafeZone(float aimX, float height)
    {
        float lowestCost = ScreenWidth + ScreenHeight;
        foreach (Collider zone in safeZones)
        {
            Vector2 position = zone.Transform.Position;
            float cost = MathF.Abs(position.X - aimX) + MathF.Abs(position.Y - height);
            if (cost < lowestCost)
            {
                lowestCost = cost;
                Destination = position;
            }
        }
    }

    public void OnNextWave()
    {
        if (!ShouldUseSafeZones)
            return;
        foreach (SafetySensor sensor in Sensors)
            sensor.EnemyContactCount = 0;
        busiestSensor = null;
    }

    public void FindBusiestSensor() =>
        busiestSensor = Sensors.Where(sensor => sensor.EnemyContactCount > 0).MaxBy(sensor => sensor.EnemyContactCount);
}
