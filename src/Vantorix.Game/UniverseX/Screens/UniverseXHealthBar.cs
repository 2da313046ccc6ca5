namespace Vantorix.Game;

/// <summary>
/// Health bar with one cell per hit point. Points of armour follow those of the health, so a healthy ship with armour
/// has more cells than its maximum health.
/// </summary>
public sealed class UniverseXHealthBar : Component
{
    static readonly Color FullColor = Color.FromHex("#FF5A6A");
    static readonly Color EmptyColor = Color.FromHex("#3A4260C0");
    static readonly Color ArmorColor = Color.FromHex("#6AD8FF");

    public List<Image> HealthCells = [];
    public Text HealthText = null!;

    int maxHealth;
    int health;
    int armor;

    public void ShowMaxHealth(int points) => DrawCells(points, health, armor);

    public void ShowHealth(int points) => DrawCells(maxHealth, points, armor);

    public void ShowArmor(int points) => DrawCells(maxHealth, health, points);

    void DrawCells(int maxHp, int hp, int armor)
    {
        this.maxHealth = maxHp;
        this.health = hp;
        this.armor = armor;
        HealthText.Value = $"{hp}";
        int cellCount = Math.Max(maxHp, hp + armor);
        for (int i = 0; i < HealthCells.Count; i++)
        {
            HealthCells[i].GameObject.SetActive(i < cellCount);
            if (i < hp)
                HealthCells[i].Color = FullColor;
            else
                HealthCells[i].Color = i < hp + armor ? ArmorColor : EmptyColor;
        }
    }
}
