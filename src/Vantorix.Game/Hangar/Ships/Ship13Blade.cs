/*
 * Adds two mirrored blade sprites to a ship object and lets each one animate itself. AddTo creates
 * and places the sprites; enabling the component sets the rest angle and starts an endless attack
 * routine. The sign of the horizontal scale is the only record of a blade's side.
 */
using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// One of the two blades beside ship 13 in the hangar, in the colours of the ship's skin. It strikes three times after
/// every pause.
/// </summary>
public sealed class Ship13Blade : Component
{
    public const int ShipNumber = 13;

    const int StrokesPerAttack = 3;
    const float SecondsBetweenAttacks = 6;
    const float SecondsBetweenStrokes = 1;
    const float RestAngle = 12;
    const float SwingAngle = 75;
    const float SwingSeconds = 0.18f;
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
                palette: ShipLooks.GetPalette(skin)
            );
            picture.Transform.LocalPosition = new Vector2(OffsetX * side, OffsetY);
            // OnEnable derives the rest angle from this sign, so the scale is set before the
            // component is added.
            picture.Transform.LocalScale = new Vector2(side, 1);
            picture.GameObject.Add<Ship13Blade>();
        }
    }

    /// <summary>The mirrored blade leans to the other side.</summary>
    float SideSign => MathF.Sign(Transform.LocalScale.X);

    protected override void OnEnable()
    {
        Transform.LocalRotation = -RestAngle * SideSign;
        StartRoutine(AttackRepeatedly());
    }

    IEnumerator AttackRepeatedly()
    {
        while (true)
        {
            yield return Wait.Seconds(SecondsBetweenAttacks);
            for (int stroke = 0; stroke < StrokesPerAttack; stroke++)
            {
                // Waiting only between strokes puts them 0, 1 and 2 seconds after the long pause,
                // so a full cycle takes 8 seconds.
                if (stroke > 0)
                    yield return Wait.Seconds(SecondsBetweenStrokes);
                Tweens.StopAll(Transform);
                // The blade jumps outwards and eases back: the right one from -75 to -12 degrees,
                // the left one from 75 to 12.
                Transform.LocalRotation = -SwingAngle * SideSign;
                Transform.TweenLocalRotation(-RestAngle * SideSign, SwingSeconds).Ease(Ease.OutBack);
            }
        }
    }
}
