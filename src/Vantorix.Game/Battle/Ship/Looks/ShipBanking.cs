using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Makes the ship lean into its sideways movements, like an aeroplane in a turn: it tilts a little and looks narrower.
/// </summary>
public sealed class ShipBanking : Component
{
    /// <summary>Sideways speed at which the ship banks as far as it can.</summary>
    const float FullSpeed = 9;

    /// <summary>Degrees.</summary>
    const float MaxTilt = 9;
    const float MaxNarrowing = 0.2f;

    /// <summary>How quickly the ship follows a change of its speed.</summary>
    const float Stiffness = 14;

    Vector2 lastPosition;

    /// <summary>-1 to 1; positive while the ship moves to the right.</summary>
    float lean;

    protected override void OnEnable()
    {
        lastPosition = Transform.Position;
        lean = 0;
    }

    protected override void LateUpdate()
    {
        if (Time.Delta <= 0)
            return;
        Vector2 position = Transform.Position;
        float speed = (position.X - lastPosition.X) / Time.Delta;
        lastPosition = position;
        float targetLean = Math.Clamp(speed / FullSpeed, -1, 1);
        lean += (targetLean - lean) * Math.Min(1, Stiffness * Time.Delta);
        Transform.LocalRotation = -MaxTilt * lean;
        Transform.LocalScale = new Vector2(1 - MaxNarrowing * Math.Abs(lean), 1);
    }
}
