namespace Vantorix.Game;

/// <summary>A player's row as it travels to the servers.</summary>
public partial class UserScore : User;
