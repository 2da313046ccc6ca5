namespace Vantorix.Game;

/// <summary>The row of life icons in endless modes. Matches show the lives of all players elsewhere.</summary>
public sealed class LivesRow : Component
{
    public GameObject[] LifeIcons = [];

    protected override void Start()
    {
        if (BattleManager.Instance is not { Mode: { IsEndless: true, IsLive: false } } battle)
        {
            GameObject.SetActive(false);
            return;
        }
        battle.Lives.Row = this;
        ShowLives(battle.Lives.Remaining);
    }

    public void ShowLives(int lives)
    {
        for (int i = 0; i < LifeIcons.Length; i++)
            LifeIcons[i].SetActive(i < lives);
    }
}
