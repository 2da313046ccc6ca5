using System.Runtime.CompilerServices;

namespace Vantorix.Game;

// The motion of the bullets. UpdateAll runs once per frame. It passes each bullet to UpdateSprite, or to UpdateObject
// if the bullet is a whole object. Both call AgeAndMove, and return whether the bullet flies on.
public static partial class PatternField
{
    // The borders at which bullets end.
    const float Bottom = -EnemyBullet.MaxY;
    const float Top = EnemyBullet.MaxY + 2;
    const float Side = EnemyBullet.MaxX;

    // The target of the last homing bullet. Most bullets share it, so it is not looked up for each of them.
    static Transform? lastTarget;
    static Vector2 lastTargetPosition;
    static bool isLastTargetAlive;

    /// <summary>
    /// Launches a bullet that <see cref="AddBullet(BulletLook, Vector2, float)"/> has created. Its first movement
    /// follows at once.
    /// </summary>
    internal static void Launch(BulletHandle handle, float speed, float angle, BaseShot? shot)
    {
        ref Bullet bullet = ref GetBullet(handle);
        bullet.Traits |= BulletTraits.Launched;
        bullet.LaunchFrame = Time.Frame;
        bullet.Speed = speed;
        if (shot != null)
        {
            bullet.Acceleration = shot.Acceleration;
            bullet.TurnSpeed = shot.TurnSpeed;
        }
        bullet.SetHeading(angle);
        if ((bullet.Traits & BulletTraits.HasObject) == 0)
            PatternBulletRenderer.AddMuzzleFlash(bullet);
        lastTarget = null;
        Move(ref bullet, PatternClock.DeltaTime);
        if ((bullet.Traits & BulletTraits.HasObject) != 0)
            CarryObject(bullet);
    }

    /// <summary>Moves all bullets, removes those that have ended, and reports what the others have hit.</summary>
    static void UpdateAll()
    {
        if (storedCount == 0)
            return;
        float deltaTime = PatternClock.DeltaTime;
        int frame = Time.Frame;
        lastTarget = null;
        CollectTargets();
        int keptCount = 0;
        Bullet[] all = bullets;
        for (int i = 0; i < storedCount; i++)
        {
            ref Bullet bullet = ref all[i];
            if ((bullet.Traits & BulletTraits.Ended) != 0)
                continue;
            bool hasObject = (bullet.Traits & BulletTraits.HasObject) != 0;
            bool isStillFlying = hasObject
                ? UpdateObject(ref bullet, deltaTime, frame)
                : UpdateSprite(ref bullet, deltaTime, frame);
            if (!isStillFlying)
                continue;
            // Closes the gaps that ended bullets have left in the array.
            if (keptCount != i)
            {
                all[keptCount] = bullet;
                indices[bullet.Id] = keptCount;
            }
            keptCount++;
        }
        storedCount = keptCount;
        endedCount = 0;
        ReleaseObjects();
        ReportContacts();
    }

    /// <summary>
    /// Moves a bullet that is only a sprite, and checks what it touches. Returns false if it has ended.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static bool UpdateSprite(ref Bullet bullet, float deltaTime, int frame)
    {
        if (bullet.LaunchFrame != frame)
            AgeAndMove(ref bullet, deltaTime);
        if (IsOver(bullet))
        {
            FreeId(bullet.Id);
            return false;
        }
        if (targetBounds.Contains(bullet.Position))
            CheckContacts(ref bullet);
        else
            bullet.CurrentContacts = ContactKinds.None;
        return true;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static bool IsOver(in Bullet bullet) =>
        bullet.Age >= bullet.MaxAge
        || bullet.Position.Y <= Bottom
        || bullet.Position.Y >= Top
        || MathF.Abs(bullet.Position.X) >= Side;

    /// <summary>Makes a bullet older, and moves it unless it is not launched yet or pausing.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void AgeAndMove(ref Bullet bullet, float deltaTime)
    {
        bullet.Age += deltaTime;
        bool isLaunched = (bullet.Traits & BulletTraits.Launched) != 0;
        bool canPause = (bullet.Traits & BulletTraits.Pausing) != 0;
        if (isLaunched && !(canPause && IsPaused(bullet)))
            Move(ref bullet, deltaTime);
    }

    static bool IsPaused(in Bullet bullet) =>
        bullet.Age >= steering[bullet.Id].PauseStart && bullet.Age < steering[bullet.Id].PauseEnd;

    /// <summary>Turns the bullet, changes its speed, and moves it forwards.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void Move(ref Bullet bullet, float deltaTime)
    {
        if ((bullet.Traits & BulletTraits.Steered) != 0)
            Steer(ref bullet, ref steering[bullet.Id], deltaTime);
        else if (bullet.TurnSpeed != 0)
            bullet.SetHeading(bullet.Heading + bullet.TurnSpeed * deltaTime);
        bullet.SpriteAngle += bullet.SpriteSpin * deltaTime;
        bullet.Speed += bullet.Acceleration * deltaTime;
        if (bullet.MaxSpeed > 0 && bullet.Speed > bullet.MaxSpeed)
            bullet.Speed = bullet.MaxSpeed;
        bullet.Position += bullet.Direction * (bullet.Speed * deltaTime);
    }

    /// <summary>Turns a bullet that does more than turn evenly.</summary>
    static void Steer(ref Bullet bullet, ref SteeringState state, float deltaTime)
    {
        if ((bullet.Traits & BulletTraits.Homing) != 0)
            SteerTowardsTarget(ref bullet, state, deltaTime);
        else
            Sway(ref bullet, ref state, deltaTime);
    }

    static void Sway(ref Bullet bullet, ref SteeringState state, float deltaTime)
    {
        state.CenterHeading += bullet.TurnSpeed * deltaTime;
        if (state.SwaySpeed != 0 && state.SwayDegrees > 0)
        {
            // The speed is in hundredths of a radian per frame.
            float radians = state.SwaySpeed * state.SwayFrames / 100;
            bullet.SetHeading(state.CenterHeading + state.SwayDegrees * 0.5f * MathF.Sin(radians));
        }
        state.SwayFrames += Time.Speed;
    }

    static void SteerTowardsTarget(ref Bullet bullet, in SteeringState state, float deltaTime)
    {
        if (state.HomingSpeed <= 0)
            return;
        if (!ReferenceEquals(state.Target, lastTarget))
        {
            lastTarget = state.Target;
            isLastTargetAlive = lastTarget.Exists() && lastTarget.GameObject.IsActive;
            lastTargetPosition = isLastTargetAlive ? lastTarget!.Position : default;
        }
        if (state.Target == null || !isLastTargetAlive)
            return;
        float targetHeading =
            MathF.Atan2(bullet.Position.X - lastTargetPosition.X, lastTargetPosition.Y - bullet.Position.Y)
            / Angles.RadiansPerDegree;
        bullet.SetHeading(Angles.TurnTowards(bullet.Heading, targetHeading, state.HomingSpeed * deltaTime));
    }
}
