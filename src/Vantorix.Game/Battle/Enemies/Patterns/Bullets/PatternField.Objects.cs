namespace Vantorix.Game;

public static partial class PatternField
{
    static readonly List<GameObject> Released = [];

    /// <summary>
    /// Moves a bullet with a game object. Other code may have moved or turned that object, and ends it on a hit; only
    /// the bullet's time limit is checked here.
    /// </summary>
    static bool StepObject(ref Bullet b, float step, int frame)
    {
        ref Steering own = ref steering[b.Id];
        SkarvelBullet thing = own.Object!;
        if (!thing.IsAlive() || !thing.GameObject.Active || thing.GameObject.Generation != own.ObjectLife)
        {
            InvalidateHandles(b.Id);
            return false;
        }
        if (b.LaunchFrame != frame)
        {
            Transform place = thing.Transform;
            b.Position = place.Position;
            if ((b.Traits & BulletTraits.Waving) == 0 && MathF.Abs(Angles.Delta(b.Heading, place.Rotation)) > 0.01f)
                b.SetHeading(place.Rotation);
            if ((b.Traits & BulletTraits.Homing) != 0)
                thing.RefreshTarget(ref own.Target);
            Fly(ref b, step);
            CarryObject(b);
            thing.SpinVisual(b.Turn * step);
        }
        if (b.Age < b.ReleaseAt)
            return true;
        Released.Add(thing.GameObject);
        InvalidateHandles(b.Id);
        return false;
    }

    static void CarryObject(in Bullet b)
    {
        Transform place = steering[b.Id].Object!.Transform;
        place.Position = b.Position;
        place.Rotation = b.Heading;
    }

    static void ReleaseObjects()
    {
        foreach (GameObject thing in Released)
            SkarvelObjectPool.ReleasePooledObject(thing);
        Released.Clear();
    }
}
