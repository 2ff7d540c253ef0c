namespace Halcyra.Sessions;

/// <summary>How finely a number travels: in 32, 16 or 8 bits.</summary>
public enum Compression { None = 0, Low = 1, High = 2 }
