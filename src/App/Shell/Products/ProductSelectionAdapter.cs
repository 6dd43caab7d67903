namespace NV.Managers;

public class ProductSelectedEventArgs(Product selectedProduct) : EventArgs
{
    public Product SelectedProduct = selectedProduct;
}

/// <summary>The screen on which a student who has signed in picks a product; off until <see cref="Initialize"/> shows it.</summary>
public class ProductSelectionAdapter : Component
{
    public event EventHandler<ProductSelectedEventArgs>? OnProductSelected;

    public void Initialize(LoginType loginType) => Object.IsActive = true;

    public void TransitionToInternalProduct(Product product) => OnProductSelected.RaiseEvent(this, new(product));
}
