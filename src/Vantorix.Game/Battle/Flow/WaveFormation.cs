namespace Vantorix.Game;

/// <summary>A formation of a wave. It sways gently once its last enemy is in place.</summary>
public sealed class WaveFormation : Component
{
    const float MaxSwayX = 0.42f;
    const float MinSwayX = 0.15f;
    const float SwayY = 0.2f;
    const float SwaySeconds = 5;
    const float SwellSeconds = 2;

    /// <summary>Number of enemies that have not spawned yet.</summary>
    public int UnspawnedCount;

    Vector2 home;
    float time;
    float swayX;

    protected override void Wake() => home = Transform.LocalPosition;

    protected override void Update()
    {
        bool isSwaying = time > 0;
        if (!isSwaying)
        {
            // The enemies' paths end at fixed positions, so moving the formation earlier would distort it.
            if (!IsInPlace)
                return;
            swayX = FormationSweep.GetRoomBeside(Transform, MinSwayX, MaxSwayX);
        }
        time += Time.Delta * EnemySlowdown.FormationSpeedFactor;
        float strength = Math.Min(1, time / SwellSeconds);
        float phase = time / SwaySeconds * MathF.Tau;
        Vector2 offset = new(swayX * MathF.Sin(phase), SwayY * MathF.Sin(2 * phase));
        Transform.LocalPosition = home + strength * offset;
    }

    /// <summary>Whether all its enemies have spawned and reached their slots.</summary>
    public bool IsInPlace
    {
        get
        {
            if (UnspawnedCount > 0)
                return false;
            for (int i = 0; i < Transform.ChildCount; i++)
            {
                if (Transform.GetChild(i).GameObject.Get<EnemyFlight>() is { HasArrived: false })
                    return false;
            }
            return true;
        }
    }
}
