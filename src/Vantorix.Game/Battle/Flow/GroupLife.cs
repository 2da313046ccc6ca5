/*
 * Shows one icon per life left in endless battles, and hides its object otherwise.
 */
namespace Vantorix.Game;

/// <summary>The row of life icons, in modes that count lives.</summary>
public sealed class GroupLife : Component
{
    public GameObject[] lifes = [];

    protected override void Start()
    {
        if (GameManager.Instance is not { endless: true } battle)
        {
            GameObject.SetActive(false);
            return;
        }
        battle.groupLife = this;
        UpdateLife(battle.endlessLife);
    }

    public void UpdateLife(int life)
    {
        // With 5 icons and 2 lives, icons 0 and 1 show; more than 5 lives show all.
        for (int i = 0; i < lifes.Length; i++)
            lifes[i].SetActive(i < life);
    }
}
