/*
 * Holds a static callback that is null until something assigns it.
 */
namespace Vantorix.Game;

[Unbuilt("the roguelite mode")]
public static partial class UniverseXCallSkill_Post
{
    public static Action? PlayIntroAnim;
}
