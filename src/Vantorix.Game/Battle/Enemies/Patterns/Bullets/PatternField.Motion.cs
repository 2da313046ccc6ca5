using System.Runtime.CompilerServices;

namespace Vantorix.Game;

public static partial class PatternField
{
    const float Bottom = -EnemyBullet.MaxY;
    const float Top = EnemyBullet.MaxY + 2;
    const float Side = EnemyBullet.MaxX;

    // The target of the last homing bullet, read once per frame because most bullets share it.
    static Transform? lastTarget;
    static Vector2 lastTargetPosition;
    static bool isLastTargetAlive;

    /// <summary>
    /// Launches a bullet from <see cref="AddBullet(BulletLook, Vector2, float)"/>, and moves it by its first step at
    /// once.
    /// </summary>
    internal static void Launch(PatternBullet bullet, float speed, float angle, BaseShot? shot)
    {
        ref Bullet b = ref BulletOf(bullet);
        b.Traits |= BulletTraits.Launched;
        b.LaunchFrame = Time.Frame;
        b.Speed = speed;
        if (shot != null)
        {
            b.Acceleration = shot.Acceleration;
            b.TurnSpeed = shot.TurnSpeed;
        }
        b.SetHeading(angle);
        if ((b.Traits & BulletTraits.HasObject) == 0)
            PatternBulletRenderer.AddMuzzleFlash(b);
        lastTarget = null;
        Move(ref b, PatternClock.DeltaTime);
        if ((b.Traits & BulletTraits.HasObject) != 0)
            CarryObject(b);
    }

    static void Step()
    {
        if (storedCount == 0)
            return;
        float step = PatternClock.DeltaTime;
        int frame = Time.Frame;
        lastTarget = null;
        CollectTargets();
        int kept = 0;
        Bullet[] all = bullets;
        for (int i = 0; i < storedCount; i++)
        {
            ref Bullet bullet = ref all[i];
            if ((bullet.Traits & BulletTraits.Ended) != 0)
                continue;
            bool hasObject = (bullet.Traits & BulletTraits.HasObject) != 0;
            bool isStillFlying = hasObject ? StepObject(ref bullet, step, frame) : StepSprite(ref bullet, step, frame);
            if (!isStillFlying)
                continue;
            // Closes the gaps that ended bullets have left in the array.
            if (kept != i)
            {
                all[kept] = bullet;
                indices[bullet.Id] = kept;
            }
            kept++;
        }
        storedCount = kept;
        endedCount = 0;
        ReleaseObjects();
        ReportContacts();
    }

    /// <summary>Moves a bullet that is only a sprite. Returns false if it has ended.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static bool StepSprite(ref Bullet b, float step, int frame)
    {
        if (b.LaunchFrame != frame)
            Fly(ref b, step);
        if (IsOver(b))
        {
            InvalidateHandles(b.Id);
            return false;
        }
        if (targetBounds.Contains(b.Position))
            CheckContacts(ref b);
        else
            b.Touching = Touches.None;
        return true;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static bool IsOver(in Bullet b) =>
        b.Age >= b.MaxAge
        || b.Position.Y <= Bottom - b.Margin
        || b.Position.Y >= Top + b.Margin
        || MathF.Abs(b.Position.X) >= Side;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void Fly(ref Bullet b, float step)
    {
        b.Age += step;
        bool isLaunched = (b.Traits & BulletTraits.Launched) != 0;
        bool mayPause = (b.Traits & BulletTraits.Pausing) != 0;
        if (isLaunched && !(mayPause && IsPaused(b)))
            Move(ref b, step);
    }

    static bool IsPaused(in Bullet b) => steering[b.Id].PauseStart <= b.Age && b.Age < steering[b.Id].PauseEnd;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void Move(ref Bullet b, float step)
    {
        if ((b.Traits & BulletTraits.Steered) != 0)
            Steer(ref b, ref steering[b.Id], step);
        else if (b.TurnSpeed != 0)
            b.SetHeading(b.Heading + b.TurnSpeed * step);
        b.SpriteAngle += b.SpriteSpin * step;
        b.Speed += b.Acceleration * step;
        if (b.MaxSpeed > 0 && b.Speed > b.MaxSpeed)
            b.Speed = b.MaxSpeed;
        b.Position += b.Direction * (b.Speed * step);
    }

    static void Steer(ref Bullet b, ref SteeringState s, float step)
    {
        if ((b.Traits & BulletTraits.Homing) != 0)
        {
            SteerTowardsTarget(ref b, s, step);
            s.HomingSpeed += s.HomingIncrease * step;
            return;
        }
        s.WaveHeading += b.TurnSpeed * step;
        if (s.WaveSpeed != 0 && s.WaveRange > 0)
        {
            b.SetHeading(s.WaveHeading + s.WaveRange * 0.5f * MathF.Sin(s.WaveSpeed * s.WaveFrames / 100));
            s.WaveSpeed += (s.WaveSpeed > 0 ? s.WaveSpeedIncrease : -s.WaveSpeedIncrease) * step;
            s.WaveRange += s.WaveRangeIncrease * step;
        }
        s.WaveFrames += Time.Speed;
    }

    static void SteerTowardsTarget(ref Bullet b, in SteeringState s, float step)
    {
        if (s.HomingSpeed <= 0)
            return;
        if (!ReferenceEquals(s.Target, lastTarget))
        {
            lastTarget = s.Target;
            isLastTargetAlive = lastTarget.IsAlive() && lastTarget.GameObject.Active;
            lastTargetPosition = isLastTargetAlive ? lastTarget!.Position : default;
        }
        float targetHeading;
        if (s.Target != null && isLastTargetAlive)
            targetHeading =
                MathF.Atan2(b.Position.X - lastTargetPosition.X, lastTargetPosition.Y - b.Position.Y)
                / Angles.ToRadians;
        else if ((b.Traits & BulletTraits.TurnsUp) != 0)
            targetHeading = 0;
        else
            return;
        b.SetHeading(Angles.TurnTowards(b.Heading, targetHeading, s.HomingSpeed * step));
    }
}
