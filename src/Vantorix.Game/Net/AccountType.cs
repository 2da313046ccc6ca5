namespace Vantorix.Game;

/// <summary>The kinds of account. The name begins the stored keys of a sign-in.</summary>
public enum AccountType
{
    None = 0, Facebook = 1, Google = 2, GameCenter = 3, Apple = 4,
}
