namespace Vantorix.Game;

public static partial class HomeEntries
{
    public static readonly HomeEntry ShipMissions = new("ship_missions", "icons/ship", HomePlace.Left, 58)
    {
        Level = 14,
        Open = static () => UIMissions.Instance.Show(),
    };
}
