using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// Measures how far something has moved on the screen since the last frame. Displays with a higher refresh rate need
/// this to draw it at positions in between.
/// </summary>
struct ScreenMotion()
{
    /// <summary>
    /// A longer movement within one frame, in world units, counts as a jump, without positions in between.
    /// </summary>
    const float MaxDistance = 1;

    /// <summary>Stands for no frame. It is not -1, because frame 0 would take that for the previous frame.</summary>
    const int NoFrame = -2;

    Vector2 lastCenter;
    int lastFrame = NoFrame;

    /// <summary>Forgets the last position, because the object appears anew.</summary>
    public void Reset() => lastFrame = NoFrame;

    /// <summary>Returns the movement since the last frame, and remembers the new position for the next one.</summary>
    public Vector2 Update(Vector2 center)
    {
        bool wasDrawnInLastFrame = lastFrame == Time.Frame - 1;
        Vector2 motion = wasDrawnInLastFrame ? center - lastCenter : default;
        lastCenter = center;
        lastFrame = Time.Frame;
        bool isJump = motion.LengthSquared() > MaxDistance * MaxDistance;
        return isJump ? default : motion;
    }
}
