namespace Vantorix.Game;

/// <summary>Where the player's account comes from. Stored keys of a sign-in start with these names.</summary>
public enum AccountType
{
    None = 0,
    Facebook = 1,
    Google = 2,
    GameCenter = 3,
    Apple = 4,
}
