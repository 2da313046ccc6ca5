namespace Vantorix.Game;

/// <summary>
/// Finds rewards by the number of their ship, drone, wings or pilot. Each method returns <see cref="RewardType.None"/>
/// if there is no such reward.
/// </summary>
public static class NumberedRewards
{
    public static RewardType FindShip(int ship) => Find($"Ship{ship}");

    public static RewardType FindShipSkin(int ship, int skin) => Find($"Ship{ship}Skin{skin}");

    /// <param name="occasion">"Festive", "Sport" or "Winter".</param>
    public static RewardType FindCostume(int ship, string occasion) => Find($"Ship{ship}{occasion}Costume");

    public static RewardType FindDroneSkin(int drone, int skin) => Find($"Drone{drone}Skin{skin}");

    public static RewardType FindWings(int wings) => Find($"Wings{wings}");

    public static RewardType FindPilot(int pilot) => Find($"Pilot{pilot}");

    public static RewardType FindTwinPower(int ship) => Find($"TwinPower{ship}");

    public static RewardType FindGoldenShip(int ship) => Find($"GoldenShip{ship}");

    public static RewardType FindGoldenShipPart(int ship, int part) => Find($"GoldenShip{ship}Part{part}");

    static RewardType Find(string name) => Enum.TryParse(name, out RewardType reward) ? reward : RewardType.None;
}
