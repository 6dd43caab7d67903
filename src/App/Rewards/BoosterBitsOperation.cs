namespace NV.Managers;

/// <summary>Why the balance changes.</summary>
public enum BoosterBitsOperation { GeneralOperation, ItemBought, ItemSold, ActivityCompleted, TeacherAssigned, AdminOverride }
