/*
 * Covers the field with a grid of box colliders and steers the ship to cells that are still
 * enabled. A cell is disabled for a moment when an enemy or its bullet touches it, or when a
 * bullet's projected path crosses it. Once BuildSensors has made the cells, each Plan marks bullet
 * paths with RefreshBullets, gathers candidates with ListSafeZones and sets targetPos through
 * GoToSafeZone. Touches by enemies and stones are also counted per cell, and DrawHeatmap turns the
 * counts into the cell that HotSensorTarget aims near.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>A cell of the grid. It counts as safe unless something touches it or is about to.</summary>
public sealed class MGPlayerAI_Sensor : Component
{
    public int enemyHits;
    public MGPlayerAI owner = null!;
    public BoxCollider col = null!;

    protected override void OnContactBegin(Contact contact) => OnTouched(contact);

    protected override void OnContactStay(Contact contact) => OnTouched(contact);

    void OnTouched(Contact contact)
    {
        if (contact.Layer != Layers.Enemy && contact.Layer != Layers.EnemyBullet)
            return;
        // Counts contact callbacks, not distinct enemies, so one that lingers adds more. Bullets
        // disable the cell without counting.
        if (contact.Object.Get<Enemy>() != null || contact.Object.Get<Stone>() != null)
            enemyHits++;
        owner.StartRoutine(owner.ReactiveSensor(col, true));
    }
}

// The grid of safe zones. It only exists if useSafeZones is set.
public sealed partial class MGPlayerAI
{
    public int sensorCount = 20;
    public float sensorHeight = 1;
    public float sensitivity = 15;
    public float delayReactive = 0.2f;
    public int sensorLayer = 1 << Layers.Zone;
    public Vector2 defaultBoxCastSize = new(0.3f);

    public readonly List<MGPlayerAI_Sensor> sensors = [];
    readonly List<Collider> safeZones = [];
    readonly Dictionary<EBull, (Vector2 Position, Vector2 Movement)> lastBullets = [];
    readonly Hit[] castHits = new Hit[32];
    MGPlayerAI_Sensor? highestHitSensor;

    void BuildSensors()
    {
        foreach (MGPlayerAI_Sensor sensor in sensors)
            sensor.GameObject.Destroy();
        sensors.Clear();
        // Integer division rounds an odd count down to an even one: 21 becomes 20.
        sensorCount = sensorCount / 2 * 2;
        float width = screenWidth / sensorCount;
        // The cells are children of the bot, so its own position becomes the centre of the
        // bottom-left column. With the defaults, width is 0.35 and x runs from -3.325 to 3.325.
        Transform.Position = new Vector2(width / 2 - screenWidth / 2, -screenHeight / 2);
        for (int row = 0; row < (int)(screenHeight / sensorHeight); row++)
        {
            for (int column = 0; column < sensorCount; column++)
            {
                MGPlayerAI_Sensor sensor = CreateSensor(width);
                sensor.Transform.LocalPosition = new Vector2(width * column, sensorHeight * (row + 0.5f));
                sensors.Add(sensor);
            }
        }
    }

    /// <summary>Neighbouring cells overlap a little, so that nothing slips between them.</summary>
    public MGPlayerAI_Sensor CreateSensor(float sensorWidth)
    {
        // Stays inactive until owner and col are set, because a contact uses both. Log2 turns the
        // layer mask into an index, so sensorLayer must have exactly one bit set.
        GameObject cell = new("Sensor", active: false, Transform)
        {
            Layer = System.Numerics.BitOperations.Log2((uint)sensorLayer),
        };
        MGPlayerAI_Sensor sensor = cell.Add<MGPlayerAI_Sensor>();
        sensor.owner = this;
        sensor.col = cell.Add<BoxCollider>();
        sensor.col.Size = new Vector2(sensorWidth * 1.4f, sensorHeight * 1.2f);
        cell.SetActive(true);
        return sensor;
    }

    /// <summary>Marks the cells ahead of each bullet as unsafe.</summary>
    public void RefreshBullets()
    {
        if (!useSafeZones)
            return;
        foreach (EBull bullet in GameObject.FindAll<EBull>())
        {
            Vector2 position = bullet.Transform.Position;
            // Displacement since the previous call, not a speed per second. A bullet seen for the
            // first time has none and marks nothing until the next call.
            Vector2 movement = lastBullets.TryGetValue(bullet, out (Vector2 Position, Vector2 Movement) last)
                ? position - last.Position
                : default;
            lastBullets[bullet] = (position, movement);
            if (movement != default)
                MarkCellsUnsafe(position, movement);
        }
        int bulletCount = PatternField.FindInCircle(Vector2.Zero, screenHeight, nearBullets);
        for (int i = bulletCount - 1; i >= 0; i--)
        {
            PatternBullet bullet = nearBullets[i];
            // Scaled to one planning interval to match the displacements above: speed 5 gives 0.5,
            // which a sensitivity of 15 stretches to a path of 7.5.
            Vector2 movement = Angles.Direction(bullet.Heading + 90) * bullet.Speed * checkInterval;
            MarkCellsUnsafe(bullet.Position, movement);
        }
    }

    void MarkCellsUnsafe(Vector2 from, Vector2 movement)
    {
        float length = movement.Length();
        if (length <= 0)
            return;
        Vector2 direction = movement / length;
        float distance = length * sensitivity;
        int count = Physics.BoxCastAll(from, defaultBoxCastSize, 0, direction, distance, castHits, sensorLayer);
        for (int i = 0; i < count; i++)
        {
            if (castHits[i].Object.Get<MGPlayerAI_Sensor>() != null)
                StartRoutine(ReactiveSensor(castHits[i].Collider, false));
        }
    }

    public IEnumerator ReactiveSensor(Collider area, bool x2)
    {
        area.Enabled = false;
        // A touched cell waits three times as long as one merely in a bullet's path, 0.6 s against
        // 0.2 s by default.
        yield return Wait.Seconds(x2 ? delayReactive * 3 : delayReactive);
        // BuildSensors may have destroyed the cell during the wait.
        if (area.IsAlive())
            area.Enabled = true;
    }

    void ListSafeZones()
    {
        safeZones.Clear();
        foreach (MGPlayerAI_Sensor sensor in sensors)
        {
            if (canIgnoreEvade || sensor.col.Enabled)
                safeZones.Add(sensor.col);
        }
    }

    void GoToSafeZone(float aimX, float height)
    {
        // Costs add horizontal and vertical distance. If no zone costs less than this limit, 19.5
        // by default, or the list is empty, targetPos keeps its old value.
        float lowestCost = screenWidth + screenHeight;
        foreach (Collider zone in safeZones)
        {
            Vector2 position = zone.Transform.Position;
            float cost = MathF.Abs(position.X - aimX) + MathF.Abs(position.Y - height);
            if (cost < lowestCost)
            {
                lowestCost = cost;
                targetPos = position;
            }
        }
    }

    public void OnNextWave()
    {
        if (!useSafeZones)
            return;
        foreach (MGPlayerAI_Sensor sensor in sensors)
            sensor.enemyHits = 0;
        // Without a hot cell, Plan falls back to WeakestTarget until DrawHeatmap runs again.
        highestHitSensor = null;
    }

    /// <summary>
    /// Draws nothing: it stores the cell with the most hits so far, or null if none was hit.
    /// </summary>
    public void DrawHeatmap() =>
        highestHitSensor = sensors.Where(sensor => sensor.enemyHits > 0).MaxBy(sensor => sensor.enemyHits);
}
