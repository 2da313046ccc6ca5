namespace Vantorix.Game;

public static partial class PatternField
{
    static readonly List<GameObject> ObjectsToRelease = [];

    /// <summary>
    /// Moves a bullet with a game object. Returns false if it has ended. Other code may have moved or turned that
    /// object, and ends it on a hit; only the bullet's time limit is checked here.
    /// </summary>
    static bool StepObject(ref Bullet b, float step, int frame)
    {
        ref SteeringState s = ref steering[b.Id];
        BulletObject bulletObject = s.Object!;
        if (
            !bulletObject.IsAlive()
            || !bulletObject.GameObject.Active
            || bulletObject.GameObject.SpawnCount != s.ObjectGeneration
        )
        {
            InvalidateHandles(b.Id);
            return false;
        }
        if (b.LaunchFrame != frame)
        {
            Transform transform = bulletObject.Transform;
            b.Position = transform.Position;
            bool hasTurned = MathF.Abs(Angles.ShortestTurn(b.Heading, transform.Rotation)) > 0.01f;
            if (hasTurned && (b.Traits & BulletTraits.Waving) == 0)
                b.SetHeading(transform.Rotation);
            if ((b.Traits & BulletTraits.Homing) != 0)
                bulletObject.RefreshTarget(ref s.Target);
            Fly(ref b, step);
            CarryObject(b);
            bulletObject.SpinVisual(b.TurnSpeed * step);
        }
        if (b.Age < b.MaxAge)
            return true;
        ObjectsToRelease.Add(bulletObject.GameObject);
        InvalidateHandles(b.Id);
        return false;
    }

    static void CarryObject(in Bullet b)
    {
        Transform transform = steering[b.Id].Object!.Transform;
        transform.Position = b.Position;
        transform.Rotation = b.Heading;
    }

    static void ReleaseObjects()
    {
        foreach (GameObject released in ObjectsToRelease)
            PatternPool.Release(released);
        ObjectsToRelease.Clear();
    }
}
