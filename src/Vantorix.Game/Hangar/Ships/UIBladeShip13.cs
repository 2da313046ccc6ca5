/*
 * Hangs a mirrored pair of blade pictures on a ship object and animates each one separately. AddTo
 * creates the pictures and gives each this component, whose OnEnable sets the rest angle and
 * starts the endless routine. The component tells its side only by the sign of its horizontal
 * scale.
 */
using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// One of the two blades beside ship 13 in the hangar, in the colours of the ship's skin. It strikes three times after
/// every pause.
/// </summary>
public sealed class UIBladeShip13 : Component
{
    public const int Ship = 13;

    const int Strokes = 3;
    const float Pause = 6;
    const float Between = 1;
    const float RestAngle = 12;
    const float SwingAngle = 75;
    const float SwingTime = 0.18f;
    const float OffsetX = 0.95f;
    const float OffsetY = -0.05f;

    public static void AddTo(GameObject ship, int skin)
    {
        foreach (int side in new[] { -1, 1 })
        {
            SpriteRenderer picture = ShipLooks.AddSprite(
                ship,
                "Blade",
                "ships/evolve-blade",
                4,
                palette: ShipLooks.PaletteOf(skin)
            );
            picture.Transform.LocalPosition = new Vector2(OffsetX * side, OffsetY);
            // Must be set before the component is added, because OnEnable reads the side from it.
            picture.Transform.LocalScale = new Vector2(side, 1);
            picture.GameObject.Add<UIBladeShip13>();
        }
    }

    /// <summary>The mirrored blade leans to the other side.</summary>
    float Side => MathF.Sign(Transform.LocalScale.X);

    protected override void OnEnable()
    {
        Transform.LocalRotation = -RestAngle * Side;
        StartRoutine(BladeAttackAnim());
    }

    IEnumerator BladeAttackAnim()
    {
        while (true)
        {
            yield return Wait.Seconds(Pause);
            // The strokes come 6, 7 and 8 seconds after the start, and the next series begins at
            // 14.
            for (int stroke = 0; stroke < Strokes; stroke++)
            {
                if (stroke > 0)
                    yield return Wait.Seconds(Between);
                Tweens.KillAll(Transform);
                // The blade jumps out at once, and only its return is animated: from -75 to -12 on
                // the right, and from 75 to 12 on the left.
                Transform.LocalRotation = -SwingAngle * Side;
                Transform.TweenLocalRotation(-RestAngle * Side, SwingTime).Ease(Ease.OutBack);
            }
        }
    }
}
