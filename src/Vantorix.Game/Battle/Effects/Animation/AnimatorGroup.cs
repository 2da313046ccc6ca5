/*
 * Forwards one state name to each listed animator within the same call, so they start together.
 */
namespace Vantorix.Game;

/// <summary>Plays one state on several animations.</summary>
[AvailableForTemplates]
public sealed class AnimatorGroup : Component
{
    public List<Animator> Animators = [];

    public void Play(string state)
    {
        foreach (Animator animator in Animators)
            animator.Play(state);
    }
}
