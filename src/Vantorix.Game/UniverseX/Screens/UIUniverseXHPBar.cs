namespace Vantorix.Game;

/// <summary>
/// Health bar with one cell per hit point. Armour fills the cells after the last full one, and may add cells beyond the
/// maximum health.
/// </summary>
public sealed class UIUniverseXHPBar : Component
{
    static readonly Color Full = Color.Hex("#FF5A6A");
    static readonly Color Empty = Color.Hex("#3A4260C0");
    static readonly Color Armor = Color.Hex("#6AD8FF");

    public List<Image> imgIndexHP = [];
    public Text txtHP = null!;

    int maxHp;
    int hp;
    int armor;

    public void SetMaxHp(int points) => Draw(points, hp, armor);

    public void UpdateHP(int points) => Draw(maxHp, points, armor);

    public void UpdateArmor(int points) => Draw(maxHp, hp, points);

    void Draw(int maxHp, int hp, int armor)
    {
        this.maxHp = maxHp;
        this.hp = hp;
        this.armor = armor;
        txtHP.Value = $"{hp}";
        for (int i = 0; i < imgIndexHP.Count; i++)
        {
            imgIndexHP[i].GameObject.SetActive(i < Math.Max(maxHp, hp + armor));
            if (i < hp)
                imgIndexHP[i].Color = Full;
            else
                imgIndexHP[i].Color = i < hp + armor ? Armor : Empty;
        }
    }
}
