namespace Vantorix.Game;

// Bullets that move a game object.
public static partial class PatternField
{
    /// <summary>Objects of bullets that have ended in this pass. They return to their pool after it.</summary>
    static readonly List<GameObject> ObjectsToRelease = [];

    /// <summary>
    /// Moves a bullet and its game object. Returns false if the bullet has ended. Only its time limit is checked here,
    /// because the object's own components end it on a hit.
    /// </summary>
    static bool UpdateObject(ref Bullet bullet, float deltaTime, int frame)
    {
        ref SteeringState state = ref steering[bullet.Id];
        BulletObject bulletObject = state.Object!;
        bool hasLostObject =
            !bulletObject.Exists()
            || !bulletObject.GameObject.IsActive
            || bulletObject.GameObject.SpawnCount != state.ObjectGeneration;
        if (hasLostObject)
        {
            FreeId(bullet.Id);
            return false;
        }
        if (bullet.LaunchFrame != frame)
        {
            // Other components may have moved or turned the object. Turning a swaying bullet has no effect, because its
            // heading is calculated anew in each frame.
            Transform transform = bulletObject.Transform;
            bullet.Position = transform.Position;
            bool hasTurned = MathF.Abs(Angles.GetShortestTurn(bullet.Heading, transform.Rotation)) > 0.01f;
            if (hasTurned && (bullet.Traits & BulletTraits.Swaying) == 0)
                bullet.SetHeading(transform.Rotation);
            AgeAndMove(ref bullet, deltaTime);
            CarryObject(bullet);
        }
        if (bullet.Age < bullet.MaxAge)
            return true;
        ObjectsToRelease.Add(bulletObject.GameObject);
        FreeId(bullet.Id);
        return false;
    }

    static void CarryObject(in Bullet bullet)
    {
        Transform transform = steering[bullet.Id].Object!.Transform;
        transform.Position = bullet.Position;
        transform.Rotation = bullet.Heading;
    }

    static void ReleaseObjects()
    {
        foreach (GameObject released in ObjectsToRelease)
            PatternPool.Release(released);
        ObjectsToRelease.Clear();
    }
}
