namespace Vantorix.Game;

/// <summary>Plays one state on several animations.</summary>
public partial class MGSimpleAnimGroup : Component
{
    public List<Animator> anims = [];

    public void Play(string state)
    {
        foreach (Animator anim in anims)
            anim.Play(state);
    }
}
