using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A part of the field in which the bot's ship can be. It counts as safe unless something touches it or is about to.
/// </summary>
public sealed class SafetyZone : Component
{
    public PlayerBot Bot = null!;

    /// <summary>Switched off while the zone is not safe.</summary>
    public BoxCollider Area = null!;

    protected override void OnContactBegin(Contact contact) => OnTouched(contact);

    protected override void OnContactStay(Contact contact) => OnTouched(contact);

    void OnTouched(Contact contact)
    {
        if (contact.Layer == CollisionLayers.Enemy || contact.Layer == CollisionLayers.EnemyBullet)
            Bot.StartRoutine(Bot.MarkBrieflyUnsafe(Area, PlayerBot.SecondsUnsafeAfterContact));
    }
}

// An alternative to evading bullets one by one: the field is divided into a grid of zones, and the ship goes to one
// that is safe. The grid only exists if ShouldUseSafeZones is set.
public sealed partial class PlayerBot
{
    const int ZoneColumnCount = 20;
    const float ZoneHeight = 1;
    const int ZoneLayerMask = 1 << CollisionLayers.Zone;

    // Neighbouring zones overlap a little, so that nothing slips between them.
    const float ZoneOverlapFactorX = 1.4f;
    const float ZoneOverlapFactorY = 1.2f;

    /// <summary>How many times the path since the last plan is checked ahead of a bullet.</summary>
    const float BulletLookAheadFactor = 15;

    /// <summary>How long a zone in the path of a bullet stays unsafe.</summary>
    const float SecondsUnsafeBeforeContact = 0.2f;

    /// <summary>How long a zone stays unsafe after an enemy or a bullet has touched it.</summary>
    internal const float SecondsUnsafeAfterContact = 3 * SecondsUnsafeBeforeContact;

    static readonly Vector2 BulletCastSize = new(0.3f);

    public readonly List<SafetyZone> Zones = [];
    readonly Dictionary<EnemyBullet, Vector2> lastBulletPositions = [];
    readonly CastHit[] castHits = new CastHit[32];

    void BuildZones()
    {
        foreach (SafetyZone zone in Zones)
            zone.GameObject.Destroy();
        Zones.Clear();
        float width = ScreenWidth / ZoneColumnCount;
        Transform.Position = new Vector2(width / 2 - ScreenWidth / 2, -ScreenHeight / 2);
        for (int row = 0; row < (int)(ScreenHeight / ZoneHeight); row++)
        {
            for (int column = 0; column < ZoneColumnCount; column++)
            {
                SafetyZone zone = CreateZone(width);
                zone.Transform.LocalPosition = new Vector2(width * column, ZoneHeight * (row + 0.5f));
                Zones.Add(zone);
            }
        }
    }

    SafetyZone CreateZone(float width)
    {
        GameObject zoneObject = new("Zone", active: false, Transform) { Layer = CollisionLayers.Zone };
        SafetyZone zone = zoneObject.Add<SafetyZone>();
        zone.Bot = this;
        zone.Area = zoneObject.Add<BoxCollider>();
        zone.Area.Size = new Vector2(width * ZoneOverlapFactorX, ZoneHeight * ZoneOverlapFactorY);
        zoneObject.SetActive(true);
        return zone;
    }

    /// <summary>Marks the zones ahead of each bullet as unsafe.</summary>
    void MarkBulletPathsUnsafe()
    {
        foreach (EnemyBullet bullet in GameObject.FindAll<EnemyBullet>())
        {
            Vector2 position = bullet.Transform.Position;
            if (lastBulletPositions.TryGetValue(bullet, out Vector2 lastPosition))
                MarkPathUnsafe(position, position - lastPosition);
            lastBulletPositions[bullet] = position;
        }
        int bulletCount = PatternField.FindInCircle(Vector2.Zero, ScreenHeight, nearBullets);
        for (int i = bulletCount - 1; i >= 0; i--)
        {
            BulletHandle bullet = nearBullets[i];
            Vector2 movement = Angles.ToDirection(bullet.Heading + 90) * bullet.Speed * PlanIntervalSeconds;
            MarkPathUnsafe(bullet.Position, movement);
        }
    }

    /// <param name="movement">How far the bullet flies between two plans.</param>
    void MarkPathUnsafe(Vector2 from, Vector2 movement)
    {
        float length = movement.Length();
        if (length <= 0)
            return;
        Vector2 direction = movement / length;
        float distance = length * BulletLookAheadFactor;
        int count = Physics.BoxCastAll(from, BulletCastSize, 0, direction, distance, castHits, ZoneLayerMask);
        for (int i = 0; i < count; i++)
        {
            if (castHits[i].Object.Get<SafetyZone>() != null)
                StartRoutine(MarkBrieflyUnsafe(castHits[i].Collider, SecondsUnsafeBeforeContact));
        }
    }

    internal IEnumerator MarkBrieflyUnsafe(Collider zone, float seconds)
    {
        zone.Enabled = false;
        yield return Wait.Seconds(seconds);
        if (zone.Exists())
            zone.Enabled = true;
    }

    /// <summary>Goes to the safe zone that is closest to the best place for shooting.</summary>
    void PlanSafeZone(Collider? target)
    {
        float lowestHeight = ZoneHeight * 0.75f - ScreenHeight / 2;
        if (target == null)
        {
            GoToSafeZone(new Vector2(0, lowestHeight));
            return;
        }
        float idealHeight = target.Bounds.Center.Y - idealDistanceByShip[Controller.CurrentShip];
        float height = Math.Clamp(idealHeight, lowestHeight, ScreenHeight / 2 - ZoneHeight);
        GoToSafeZone(new Vector2(CalculateAimX(target), height));
    }

    void GoToSafeZone(Vector2 bestPlace)
    {
        bool isEveryZoneSafe = CanIgnoreDangers;
        float lowestCost = ScreenWidth + ScreenHeight;
        foreach (SafetyZone zone in Zones)
        {
            if (!isEveryZoneSafe && !zone.Area.Enabled)
                continue;
            Vector2 position = zone.Transform.Position;
            float cost = MathF.Abs(position.X - bestPlace.X) + MathF.Abs(position.Y - bestPlace.Y);
            if (cost < lowestCost)
            {
                lowestCost = cost;
                Destination = position;
            }
        }
    }
}
